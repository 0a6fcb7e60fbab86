import type { FeeLine, OrderDetail, RefundLine } from '@/api/order-records'
import type { Numeric } from '@/utils/numeric'
import { sumBy } from 'es-toolkit'
import { isSet, toDecimal, toNumber } from '@/utils/numeric'

/** What may come back; the store decides. */
export interface RefundEstimate {
  cents: number
  points: number
}

const centsOf = (amount: Numeric) => toDecimal(amount).times(100).round().toNumber()

export const leftOf = ({ surplus_refund_quantity }: RefundLine) => toNumber(surplus_refund_quantity)

/** Whether everything that is left goes back; `counts` are the chosen pieces of each line. */
export function isAllChosen(lines: RefundLine[], counts: number[]) {
  return counts.some(Boolean) && lines.every((line, place) => leftOf(line) === (counts[place] ?? 0))
}

/** For the chosen pieces of each line in the order's `refund_list`. Nothing when no money and no points would come back. */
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
    // The last pieces bring back what rounding the price of one has left over.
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

/** What the customer paid online and by card, without what came back already. */
function paidCentsOf({ real_amount, discount_fee }: OrderDetail) {
  const amountOf = (name: FeeLine['name']) => centsOf(discount_fee?.find(line => line.name === name)?.amount)
  return centsOf(real_amount) + amountOf('card_discount_amount') - amountOf('return_amount')
}

/** Where some goods can't go back, neither do the fees. */
function keptCentsOf({ deliver_info_detail, other_fee }: OrderDetail, lines: RefundLine[]) {
  const kept = lines.filter(line => !leftOf(line))
  if (!kept.length)
    return 0
  return sumBy(kept, line => centsOf(line.real_amount)) + centsOf(deliver_info_detail?.deliver_fee) + sumBy(other_fee ?? [], ({ amount }) => centsOf(amount))
}
