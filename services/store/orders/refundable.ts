import type { Order, OrderLine } from '../../data/orders'
import { OrderKind, OrderStatus } from '../../../src/constants/order'
import { sum } from '../../data/money'
import { historyOf, RefundProgress, refundStatus, statusOf } from '../../data/order-progress'
import { amountOfLine, secondsOf } from '../../data/orders'

const DAYS = 7

/** When the customer received the goods, in Unix seconds; undefined if they haven't yet. */
export const receivedAt = (order: Order, now: Date) => historyOf(order, now).find(({ status }) => status === OrderStatus.ORDER_COMPLETED)?.at

/** Whether the order was received and is of a kind whose goods can be returned, even if it is too late by now. */
export function hasReturnableGoods(order: Order, now: Date) {
  return ![OrderKind.OFFLINE, OrderKind.PRE_SALE_PROJECT].includes(order.kind) && receivedAt(order, now) !== undefined
}

/** How much of a line the customer has returned, or is returning now. */
export function returnedOf({ refunds }: Order, line: OrderLine, now: Date) {
  const own = refunds.filter(refund => refundStatus(refund, now) !== RefundProgress.Refused).flatMap(({ goods }) => goods).filter(one => one.line === line)
  return {
    num: sum(own, ({ num }) => num),
    cents: sum(own, ({ cents }) => cents),
    byCards: sum(own, ({ byCards }) => byCards),
    points: sum(own, ({ points }) => points),
  }
}

/** How much of a line has not been returned yet. */
export function surplusOf(order: Order, line: OrderLine, now: Date) {
  const { num, cents, byCards, points } = returnedOf(order, line, now)
  return { num: line.num - num, cents: amountOfLine(line) - cents, byCards: line.cardOff - byCards, points: line.points - points }
}

/** Why nothing of an order can be returned now; empty if something can. */
export function refundObstacle(order: Order, now: Date) {
  const received = receivedAt(order, now)
  if (received === undefined || !hasReturnableGoods(order, now))
    return '订单暂不支持售后'
  if (received + DAYS * 86_400 < secondsOf(now))
    return '订单已超出售后有效期，如有疑问，请联系门店客服'
  if (![OrderStatus.ORDER_COMPLETED, OrderStatus.REFUND_REQUEST_FAILED].includes(statusOf(order, now)))
    return '售后申请正在处理中'
  return order.lines.some(line => surplusOf(order, line, now).num > 0) ? '' : '商品已全部退款'
}

export const canRefund = (order: Order, now: Date) => !refundObstacle(order, now)
