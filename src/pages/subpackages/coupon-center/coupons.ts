import type { TransferredCoupon } from '@/api/coupons'
import { CouponType, TransferStatus } from '@/constants/coupons'
import { describeCoupon } from '@/utils/coupon-worth'
import { toNumber } from '@/utils/numeric'

/** What a list contains: coupons for instant orders, coupons for pre-sale orders, or those of one bought pack. */
export type CouponListType = 'hours' | 'pre-sale' | 'coupon-pack'

export const COUPON_CLAIM_MESSAGES: Readonly<Partial<Record<number, string>>> = Object.freeze({
  [TransferStatus.OPEN]: '立即领取',
  [TransferStatus.CLAIMED]: '您已领取过此优惠券',
  [TransferStatus.CLAIMED_BY_ANOTHER]: '手慢了，已被其他小伙伴领走了',
  [TransferStatus.INVALID]: '该优惠券已失效',
  [TransferStatus.TOO_LATE]: '已超出领取时间',
  [TransferStatus.OWN]: '不可领取自己赠送的优惠券',
})

/** The height of the link to the coupon centre that floats above the end of the member's lists, in design pixels. */
export const GUIDE_HEIGHT = 64

/** Describes what a friend's coupon is worth. The amount is in whole yuan, because its card has no room for more. */
export function describeGift({ amount, use_amount }: TransferredCoupon) {
  const worth = describeCoupon('gift', { coupon_type: CouponType.DELIVERY, amount: toNumber(amount), use_amount: toNumber(use_amount) })
  return { ...worth, amount: Math.trunc(toNumber(worth.amount)) }
}
