import type { PointsCoupon } from '@/api/points-shop'
import { toNumber } from '@/utils/numeric'

const DELIVERY_COUPON = 2

/** What a coupon is worth, and from which order value on. */
export function describeWorth({ amount, use_amount, coupon_type }: PointsCoupon) {
  const isAmount = toNumber(amount) > 0
  return {
    worth: !isAmount && toNumber(coupon_type) === DELIVERY_COUPON ? '免运费券' : `¥${amount ?? 0}`,
    threshold: toNumber(use_amount) > 0 ? `满${use_amount}${isAmount ? `减${amount}` : '可用'}` : '无门槛',
  }
}
