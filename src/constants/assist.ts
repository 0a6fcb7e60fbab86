/** `status`: an invitation's state. `assist_status`: its state for the customer who looks at it, such as a friend. */
export enum AssistStatus {
  UNASSISTED = 0,
  Assisting = 1,
  SUCCESS = 2,
  FAILED = 3,
}

/** How long the services need to end an invitation after its time is up, in ms. */
export const ENDING_TIME = 1500

/** `assist_user_status`: how far a friend has come with the order that their help may require. */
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

/** `status` of a reward in `step_coupon`: the inviter gets each for a certain number of friends. */
export enum StepCouponStatus {
  ASSISTING = 1,
  OUT_OF_STOCK = 2,
  OBTAINED = 3,
}
