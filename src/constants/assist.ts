/** `status` is the invitation's own, `assist_status` the one of who looks at it. */
export enum AssistStatus {
  UNASSISTED = 0,
  Assisting = 1,
  SUCCESS = 2,
  FAILED = 3,
}

/** What the services need to end an invitation whose time is up, in milliseconds. */
export const ENDING_TIME = 1500

/** `assist_user_status`: how far a friend has come with an order that the help asks for. */
export enum AssistUserStatus {
  NO_CONDITION = 0,
  ASSISTING_NEED_ORDER = 1,
  ORDERED_UNFINISHED = 2,
  ORDERED_FINISHED = 3,
  ACTIVITY_EXPIRED = 4,
  ACTIVITY_ASSIST_COMPLETED = 5,
}

export enum BoostType {
  ASSIST_FOR_COUPON = 1,
  INVITE_GIFT = 2,
}

/** `assistants_condition`: who may help. */
export enum AssistantsCondition {
  NORMAL_USER = 1,
  NEW_USER = 2,
}

/** `coupon_btn` of an offer. */
export enum CouponButtonState {
  AVAILABLE = 1,
  ASSISTING = 2,
  OUT_OF_STOCK = 3,
}

/** `status` of a reward on the way. */
export enum StepCouponStatus {
  ASSISTING = 1,
  OUT_OF_STOCK = 2,
  OBTAINED = 3,
}
