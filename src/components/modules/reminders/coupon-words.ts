import type { Numeric } from '@/utils/numeric'
import { toNumber } from '@/utils/numeric'

interface CouponTerms {
  coupon_type: number
  amount?: Numeric
  /** The order value from which the coupon applies; 0 or less: any. */
  use_amount?: Numeric
}

const DELIVERY_FEE = 2

export const isDeliveryCoupon = ({ coupon_type }: CouponTerms) => coupon_type === DELIVERY_FEE

/** What a coupon is worth; no amount: the whole delivery fee. */
export function describeCoupon(coupon: CouponTerms) {
  const { amount, use_amount } = coupon
  const hasThreshold = toNumber(use_amount) > 0
  if (isDeliveryCoupon(coupon)) {
    return {
      amount: toNumber(amount) ? String(amount) : '',
      condition: hasThreshold ? `满${use_amount}元可用` : '无门槛',
    }
  }
  return { amount: String(amount ?? ''), condition: hasThreshold ? `满${use_amount}减${amount}` : '现金券' }
}
