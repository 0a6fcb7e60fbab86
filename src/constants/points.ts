/** Which changes of a member's points a list holds. */
export enum PointsRecordType {
  ALL = 0,
  SPENT = 1,
  EARNED = 2,
}
