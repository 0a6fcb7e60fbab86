import type { FeeLine, OrderDetail, RefundLine } from '@/api/order-records'
import type { Numeric } from '@/utils/numeric'
import { sumBy } from 'es-toolkit'
import { isSet, toDecimal, toNumber } from '@/utils/numeric'

/** How much the customer will probably get back. The store decides in the end. */
export interface RefundEstimate {
  cents: number
  points: number
}

const centsOf = (amount: Numeric) => toDecimal(amount).times(100).round().toNumber()

export const leftOf = ({ surplus_refund_quantity }: RefundLine) => toNumber(surplus_refund_quantity)

/** Whether all pieces are chosen that can still be refunded. `counts`: how many are chosen of each line. */
export function isAllChosen(lines: RefundLine[], counts: number[]) {
  return counts.some(Boolean) && lines.every((line, place) => leftOf(line) === (counts[place] ?? 0))
}

/**
 * Estimates the refund for the chosen pieces. `counts` has their number for each line of the order's `refund_list`.
 * Returns nothing if the chosen pieces are worth neither money nor points.
 */
export function estimateRefund(order: OrderDetail, counts: number[]): RefundEstimate | undefined {
  const lines = order.refund_list ?? []
  const chosen = lines
    .map((line, place) => counts[place] ? estimateLine(line, counts[place]) : { cents: 0, points: 0 })
    .filter(({ cents, points }) => cents > 0 || points > 0)
  if (!chosen.length)
    return
  if (isAllChosen(lines, counts))
    return estimateWhole(order)
  return {
    cents: Math.max(Math.min(sumBy(chosen, ({ cents }) => cents), paidCentsOf(order)), 0),
    points: sumBy(chosen, ({ points }) => points),
  }
}

function estimateLine(line: RefundLine, count: number): RefundEstimate {
  const pointsOfOne = Math.floor(toNumber(line.total_score_num) / (toNumber(line.quantity) || 1))
  return {
    // The last pieces get all that is left, because the price of one piece is rounded.
    cents: count === leftOf(line)
      ? Math.min(centsOf(line.real_amount), centsOf(line.surplus_refund_amount))
      : centsOf(line.refund_retail_price) * count,
    points: pointsOfOne * count,
  }
}

function estimateWhole(order: OrderDetail): RefundEstimate {
  const lines = order.refund_list ?? []
  const points = sumBy(lines, line => toNumber(line.total_score_num)) - toNumber(order.refund_score_num)
  const cents = isSet(order.is_refund)
    ? sumBy(lines, line => centsOf(line.surplus_refund_amount))
    : paidCentsOf(order) - keptCentsOf(order, lines)
  return { cents: Math.max(cents, 0), points: Math.max(points, 0) }
}

/** What the customer paid online and by card, without what was already paid back. */
function paidCentsOf({ real_amount, discount_fee }: OrderDetail) {
  const amountOf = (name: FeeLine['name']) => centsOf(discount_fee?.find(line => line.name === name)?.amount)
  return centsOf(real_amount) + amountOf('card_discount_amount') - amountOf('return_amount')
}

/** What the store keeps: the price of lines without pieces to refund, and if there are any, also the fees. */
function keptCentsOf({ deliver_info_detail, other_fee }: OrderDetail, lines: RefundLine[]) {
  const kept = lines.filter(line => !leftOf(line))
  if (!kept.length)
    return 0
  return sumBy(kept, line => centsOf(line.real_amount)) + centsOf(deliver_info_detail?.deliver_fee) + sumBy(other_fee ?? [], ({ amount }) => centsOf(amount))
}
