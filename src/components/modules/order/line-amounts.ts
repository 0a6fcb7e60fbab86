import type { OrderGoodsLine } from '@/api/order-records'
import type { Numeric } from '@/utils/numeric'
import { OrderKind, OrderStatus, OrderType } from '@/constants/order'
import { describeCost, formatPrice } from '@/utils/format'
import { isSet, toNumber } from '@/utils/numeric'
import { describePaid } from '@/utils/order-line'
import { isGoodsOrderType } from '@/utils/orders'

/** The stage of a return that the page is about: possible, under way or finished. Empty on pages without returns. */
export type RefundStage = '' | 'refund_wait' | 'refund_ing' | 'refund_end'

interface LineContext {
  orderType: number
  /** An `OrderStatus`. */
  orderStatus?: Numeric
  refundStage?: RefundStage
}

interface LineAmounts {
  left: string
  /** One text for each discount. */
  discounts?: string[]
  right?: string
  /** What the customer has already got back. */
  refunded?: string
}

const GIVEN_BACK: string[] = [OrderStatus.REFUND_PROCESSING, OrderStatus.REFUND_COMPLETED]

const describeRefund = ({ refund_amount, score_num }: OrderGoodsLine) => describeCost(refund_amount, score_num) || '¥0'

function describeDiscounts({ discount_promotion_amount, discount_amount, discount_score_amount }: OrderGoodsLine) {
  return ([['商品优惠', discount_promotion_amount], ['券优惠', discount_amount], ['积分优惠', discount_score_amount]] as const)
    .filter(([, amount]) => toNumber(amount) > 0)
    .map(([name, amount]) => `${name}-¥${formatPrice(amount)}`)
}

/** The price, discounts and refund on the line of an ordered goods. Nothing if this type of order shows none. */
export function describeAmounts(line: OrderGoodsLine, { orderType, orderStatus, refundStage = '' }: LineContext): LineAmounts | undefined {
  if (orderType === OrderType.SPECIAL_COUPON_PACK)
    return { left: `数量:${line.quantity}`, right: describeCost(line.real_amount, line.score) }
  if (orderType === OrderKind.PICKUP_CARD)
    return { left: 'x1', right: '查看商品' }
  if (!isGoodsOrderType(orderType))
    return

  const isPlain = !refundStage || refundStage === 'refund_wait'
  const hasQuantity = !refundStage || (refundStage === 'refund_wait' && isSet(line.quantity))
  const left = refundStage === 'refund_end'
    ? `申请数量：${toNumber(line.refund_quantity)}`
    : `${isPlain ? `¥${formatPrice(line.retail_price)}` : describeRefund(line)}${hasQuantity ? ` x${toNumber(line.quantity)}` : ''}`

  const isRefunded = refundStage !== 'refund_wait' && GIVEN_BACK.includes(String(orderStatus))
  const asked = refundStage === 'refund_ing' && isSet(line.refund_quantity) ? `申请数量：${toNumber(line.refund_quantity)}` : ''
  const refunded = isRefunded ? `已退款： ${describeRefund(line)}` : ''
  return { left, right: isPlain && !isRefunded ? describePaid(line) : asked, refunded, ...(!refundStage && { discounts: describeDiscounts(line) }) }
}
