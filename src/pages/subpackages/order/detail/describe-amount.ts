import type { OrderDetail } from '@/api/order-records'
import { OrderKind } from '@/constants/order'
import { describeCost, formatPrice } from '@/utils/format'

/** What an order costs; coupon packs may cost points. */
export function describeAmount({ type, real_amount, score }: OrderDetail) {
  return type === OrderKind.PRE_SALE_PROJECT ? describeCost(real_amount, score) : `¥${formatPrice(real_amount)}`
}
