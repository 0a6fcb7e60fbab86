import type { FeePart } from '@/api/cart-data'
import { formatPrice } from './format'

export interface FeeBreakdown {
  detail?: FeePart[] | null
  discount?: FeePart | null
  coupon?: FeePart[] | null
}

/** What makes up a delivery fee, then what is taken off, as the customer reads it. */
export function describeFeeParts({ detail, discount, coupon }: FeeBreakdown = {}) {
  return [
    ...(detail ?? []).map(({ name, cost }) => ({ name, text: `¥${formatPrice(cost)}` })),
    ...[...discount?.name ? [discount] : [], ...coupon ?? []].map(({ name, cost }) => ({ name, text: `-¥${formatPrice(cost)}` })),
  ]
}
