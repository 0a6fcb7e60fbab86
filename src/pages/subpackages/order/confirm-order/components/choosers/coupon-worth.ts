import type { SettlementCoupon } from '@/api/settlement'
import { getPriceDecimal, getPriceInteger } from '@/utils/format'
import { isSet, toNumber } from '@/utils/numeric'

/** What a coupon takes off, and from which amount on; one without an amount pays the whole delivery. */
export function describeWorth({ amount, use_amount }: SettlementCoupon, forDelivery = false) {
  const hasThreshold = toNumber(use_amount) > 0
  const price = { whole: getPriceInteger(amount), decimals: getPriceDecimal(amount) }
  if (!forDelivery)
    return { price, terms: hasThreshold ? `满${use_amount}立减` : '现金券' }
  return isSet(amount)
    ? { price, terms: `满${use_amount}减${amount}` }
    : { terms: hasThreshold ? `满${use_amount}可用` : '无门槛' }
}
