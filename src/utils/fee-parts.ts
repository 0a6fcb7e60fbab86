import type { Numeric } from './numeric'
import type { FeePart } from '@/api/cart-data'
import { DeliveryType } from '@/constants/delivery'
import { formatPrice } from './format'
import { toNumber } from './numeric'

/** Delivery types whose fee is not explained to the customer: the store brings the goods itself, or not at all. */
const PLAIN_DELIVERY = [DeliveryType.SELF, DeliveryType.HELAN_DELIVERY, DeliveryType.STORE_PURCHASE, DeliveryType.MEMBER_EXCLUSIVE]

export const isFeeExplained = (deliveryType: Numeric) => !PLAIN_DELIVERY.includes(toNumber(deliveryType))

export interface FeeBreakdown {
  detail?: FeePart[] | null
  discount?: FeePart | null
  coupon?: FeePart[] | null
}

/** Returns the parts of a delivery fee, then what is taken off, as the customer reads them. */
export function describeFeeParts({ detail, discount, coupon }: FeeBreakdown = {}) {
  return [
    ...(detail ?? []).map(({ name, cost }) => ({ name, text: `¥${formatPrice(cost)}` })),
    ...[...discount?.name ? [discount] : [], ...coupon ?? []].map(({ name, cost }) => ({ name, text: `-¥${formatPrice(cost)}` })),
  ]
}
