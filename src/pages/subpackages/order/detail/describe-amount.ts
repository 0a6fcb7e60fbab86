import type { OrderDetail } from '@/api/order-records'
import { OrderKind } from '@/constants/order'
import { formatPrice } from '@/utils/format'
import { toNumber } from '@/utils/numeric'

/** What an order costs; coupon packs may cost points. */
export function describeAmount({ type, real_amount, score }: OrderDetail) {
  if (toNumber(type) !== OrderKind.PRE_SALE_PROJECT)
    return `¥${formatPrice(real_amount)}`
  return [
    toNumber(real_amount) > 0 ? `¥${formatPrice(real_amount)}` : '',
    toNumber(score) > 0 ? `${score}积分` : '',
  ].filter(Boolean).join('+')
}
