import type { NewUserCoupon } from '@/api/home'
import { CouponReceiveStatus } from '@/constants/home'
import { isSet } from '@/utils/numeric'

/** The width of a coupon, in `rpx`. */
export type CouponWidth = 328 | 298

const AMOUNT_SIZES: Record<CouponWidth, [short: number, medium: number, long: number]> = {
  328: [76, 50, 40],
  298: [64, 44, 32],
}

/** Returns the font size of the amount, in `rpx`. It is smaller for a long amount, so that this fits. */
export function getAmountSize(amount: NewUserCoupon['amount'], width: CouponWidth) {
  const text = String(amount)
  const [short, medium, long] = AMOUNT_SIZES[width]
  if (text.length < 3 || (text.length === 3 && text.includes('.')))
    return short
  return text.length < 5 ? medium : long
}

export function getButtonText({ status, is_start }: NewUserCoupon) {
  switch (status) {
    case CouponReceiveStatus.USED: return '已使用'
    case CouponReceiveStatus.PENDING_RECEIVE: return '点击领取'
    case CouponReceiveStatus.RECEIVED: return isSet(is_start ?? 0) ? '去使用' : '待生效'
    default: return '已过期'
  }
}

/** Returns the heading to use if the services send none. What the coupons are worth together depends on the company. */
export function getUsualHeading(companyId: number) {
  const total = companyId === 1000006 ? 200 : companyId >= 3000000 ? 100 : 199
  return { title: `${total}元新人专享券包 `, sub_title: '限时福利' }
}
