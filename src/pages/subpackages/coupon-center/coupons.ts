import type { TransferredCoupon, UserCoupon } from '@/api/coupons'
import { DELIVERY_COUPON_TYPE, TransferStatus } from '@/constants/coupons'
import { openPage } from '@/utils/navigation'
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

const CATEGORY_TAB = '/pages/products/index'
const TABS = ['/pages/index/index', '/pages/cart/index', CATEGORY_TAB]

/** Opens the place where a coupon is spent. */
export function goUseCoupon(page?: string) {
  // The host takes no query for a tab.
  const tab = page ? TABS.find(tab => page.startsWith(tab)) : CATEGORY_TAB
  if (page && !tab)
    openPage(page)
  else
    uni.switchTab({ url: tab ?? CATEGORY_TAB })
}

/** What a coupon in the member's hands is worth; without an amount it takes the whole delivery fee. */
export function describeCoupon({ coupon_type, amount, use_amount }: Pick<UserCoupon, 'coupon_type' | 'amount' | 'use_amount'>) {
  const isFreeDelivery = String(coupon_type) === DELIVERY_COUPON_TYPE && amount === 0
  if (isFreeDelivery)
    return { condition: use_amount > 0 ? `满${use_amount}可用` : '无门槛' }
  return { amount, condition: use_amount > 0 ? `满${use_amount}减${amount}` : '现金券' }
}

/** The same for a friend's coupon, whose card has room for whole yuan only. */
export function describeGift(coupon: TransferredCoupon) {
  const amount = toNumber(coupon.amount)
  const from = toNumber(coupon.use_amount)
  const value = amount > 0 ? `减${amount}` : '可用'
  return { amount: amount > 0 ? Math.trunc(amount) : undefined, condition: from > 0 ? `满${from}${value}` : '全场可用' }
}
