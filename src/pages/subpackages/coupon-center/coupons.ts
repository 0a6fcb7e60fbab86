import type { TransferredCoupon } from '@/api/coupons'
import { CouponType, TransferStatus } from '@/constants/coupons'
import { describeCoupon } from '@/utils/coupon-worth'
import { toNumber } from '@/utils/numeric'

/** Coupons for orders that come at once, for booked goods, and those of one bought pack. */
export type CouponListType = 'hours' | 'pre-sale' | 'coupon-pack'

export const COUPON_CLAIM_MESSAGES: Readonly<Partial<Record<number, string>>> = Object.freeze({
  [TransferStatus.OPEN]: '立即领取',
  [TransferStatus.CLAIMED]: '您已领取过此优惠券',
  [TransferStatus.CLAIMED_BY_ANOTHER]: '手慢了，已被其他小伙伴领走了',
  [TransferStatus.INVALID]: '该优惠券已失效',
  [TransferStatus.TOO_LATE]: '已超出领取时间',
  [TransferStatus.OWN]: '不可领取自己赠送的优惠券',
})

/** Of the picture that floats above the end of the member's lists and leads to the coupon centre, in design pixels. */
export const GUIDE_HEIGHT = 64

/** What a friend's coupon is worth: its card has room for whole yuan only. */
export function describeGift({ amount, use_amount }: TransferredCoupon) {
  const worth = describeCoupon('gift', { coupon_type: CouponType.DELIVERY, amount: toNumber(amount), use_amount: toNumber(use_amount) })
  return { ...worth, amount: Math.trunc(toNumber(worth.amount)) }
}
