import type { Numeric } from '@/utils/numeric'
import { isSet, toNumber } from '@/utils/numeric'

interface CouponTerms {
  coupon_type: number
  amount?: Numeric
  /** The order value from which the coupon applies; 0 or less: any. */
  use_amount?: Numeric
}

const DELIVERY_FEE = 2

export const isDeliveryCoupon = ({ coupon_type }: CouponTerms) => coupon_type === DELIVERY_FEE

/** What a coupon is worth; an empty amount stands for the whole delivery fee. */
export function describeCoupon(coupon: CouponTerms) {
  const { use_amount } = coupon
  const amount = String(coupon.amount || 0)
  const hasThreshold = toNumber(use_amount) > 0
  if (isDeliveryCoupon(coupon)) {
    return {
      amount: isSet(amount) ? amount : '',
      condition: hasThreshold ? `满${use_amount}元可用` : '无门槛',
    }
  }
  return { amount, condition: hasThreshold ? `满${use_amount}减${amount}` : '现金券' }
}
