/** The state of a coupon in a member's hands. */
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

/** What a coupon takes its amount off. */
export enum CouponType {
  GOODS = 1,
  DELIVERY = 2,
}

/** The hours in which the coupon centre gives out its scarce coupons. */
export enum CouponClaimState {
  NOT_STARTED = 1,
  CLAIMING = 2,
  ENDED = 3,
}

/** What has become of a coupon that its holder offers to a friend, as the one who looks at it sees it. */
export enum TransferStatus {
  OPEN = 1,
  CLAIMED = 2,
  CLAIMED_BY_ANOTHER = 3,
  INVALID = 4,
  TOO_LATE = 5,
  OWN = 6,
}
