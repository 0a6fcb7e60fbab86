export const MEMBER_JOIN_PAGE = '/pages/subpackages/member-benefits/complete-user-info/index'

/** `member_status` of the member centre's answer. */
export enum MemberStatus {
  NON_MEMBER = 'non_member',
  NORMAL_MEMBER = 'normal_member',
  MAX_LEVEL_MEMBER = 'max_level_member',
}

/** `benefit_type` of a benefit. */
export enum BenefitType {
  MULTIPLE_POINTS = 1,
  EXCLUSIVE_FEATURE = 2,
  DELIVERY_FEE_DISCOUNT = 3,
  SHARE_RED_PACKET = 4,
  RANDOM_COUPON = 5,
}

/** `group_type` of a group of benefits. */
export enum BenefitGroupType {
  LEVEL_BENEFIT = 1,
  BIRTHDAY_BENEFIT = 2,
  PROMOTION_BENEFIT = 3,
}

/** `type` of the request with which a member claims coupons from a benefit. */
export enum BenefitCouponType {
  SHARE_COUPON = 'share_coupon',
  RANDOM_COUPON = 'random_coupon',
  DELIVERY_COUPON = 'delivery_coupon',
  BIRTHDAY_COUPON = 'birthday_coupon',
}

/** The state of a shared red packet, as the friend who opens it sees it. */
export enum RedPacketStatus {
  CAN_RECEIVE = 1,
  EXPIRED = 2,
  RECEIVED = 3,
  FINISHED = 4,
  NOT_OPEN = 5,
}

export enum EnergyTaskType {
  CONSUMPTION_PREFERENCE = 'consumption_preference',
  SHOPPING_CONSUMPTION = 'shopping_consumption',
  MULTIPLE_CONSUMPTION = 'multiple_consumption',
  PRODUCT_REVIEW = 'product_review',
  PRODUCT_SHARE = 'product_share',
  INVITE_FRIEND = 'invite_friend',
}

/** `is_limit_reached` of an energy task. */
export enum TaskLimitState {
  ENABLED = 0,
  DISABLED = 1,
}

/** `is_control` of a question: the field for its answer, if the customer does not choose from options. */
export enum QuestionControl {
  NO_CONTROL = 0,
  /** Month and day. */
  TIME_CONTROL = 1,
  TEXT_INPUT_CONTROL = 2,
  YEAR_CONTROL = 3,
}
