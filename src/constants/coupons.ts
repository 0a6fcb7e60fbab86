/** The state of a coupon that a member has. */
export enum CouponStatus {
  NORMAL = '1',
  USED = '2',
  /** Expired or withdrawn. */
  INVALID = '3',
}

/** The same states of a whole pack, which the services write as numbers. */
export enum CouponPackStatus {
  NORMAL = 1,
  USED = 2,
  INVALID = 3,
}

/** Whether a coupon reduces the price of the goods or the delivery fee. */
export enum CouponType {
  GOODS = 1,
  DELIVERY = 2,
}

/** Whether customers can claim the coupon centre's scarce coupons now: it gives them out only at certain hours. */
export enum CouponClaimState {
  NOT_STARTED = 1,
  CLAIMING = 2,
  ENDED = 3,
}

/** The state of a coupon that a member offers to a friend, as the customer who opens the offer sees it. */
export enum TransferStatus {
  OPEN = 1,
  CLAIMED = 2,
  CLAIMED_BY_ANOTHER = 3,
  INVALID = 4,
  TOO_LATE = 5,
  OWN = 6,
}
