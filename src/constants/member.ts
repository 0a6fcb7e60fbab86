/** `member_status` of the member centre's answer. */
export enum MemberStatus {
  NON_MEMBER = 'non_member',
  NORMAL_MEMBER = 'normal_member',
  MAX_LEVEL_MEMBER = 'max_level_member',
}
