/*
 * Lets a customer cancel, delete or confirm receipt of an order, and shows what cancelling would
 * take along. The changing handlers fetch the order through requireOrder, test its state at the
 * present moment and then alter it in place, so a refused request throws before anything has
 * changed. The state is worked out from the order and the clock, which is why the exported tests
 * take the time as an argument.
 */
import type { Numeric } from '../../../src/utils/numeric'
import type { CallContext, Calls } from '../../core'
import type { Order } from '../../data/orders'
import { OrderStatus } from '../../../src/constants/order'
import { Refusal } from '../../core'
import { statusOf } from '../../data/order-progress'
import { addedTo, cancelOrder, findOrder, isUnpaid, secondsOf } from '../../data/orders'
import { goodsPicture } from '../goods-record'

/** Lets customers cancel or delete an order, or confirm that it has come. */
export const orderChangeCalls: Calls = {
  'api/order/cancel': cancel,
  'api/order/getcancelgoods': getAddedGoods,
  'api/order/delete': deleteOrder,
  'api/order/complete': complete,
}

export interface OrderFields { order_id: Numeric }

/**
 * Looks among the orders of the calling member and turns a miss into a refusal, so callers can use
 * the result without a null check.
 */
export function requireOrder({ order_id }: OrderFields, { requireMember }: CallContext) {
  const order = findOrder(requireMember(), order_id)
  if (!order)
    throw new Refusal('订单不存在')
  return order
}

export const CANCEL_REASONS: Record<string, string> = {
  1: '临时有事，不要了',
  2: '配送速度太慢',
  3: '商品与预期不符/商品有错误',
  4: '骑手提前点送达',
  5: '其他',
  6: '优惠券无法使用',
}

const { PENDING_PAYMENT, PAID, PREPARING_GOODS } = OrderStatus

/**
 * The answer depends on the time as well as the order, so it must be asked again just before
 * acting.
 */
export const canCancel = (order: Order, now: Date) => [PENDING_PAYMENT, PAID, PREPARING_GOODS].includes(statusOf(order, now))

interface CancelFields extends OrderFields {
  cancel_reason_id?: number | string
  /** "10": cancels the order only if it is still unpaid. */
  status?: string
}

function cancel({ status, cancel_reason_id = '', ...fields }: CancelFields, context: CallContext) {
  const { chain } = context
  const order = requireOrder(fields, context)
  // A repeated cancel ends quietly here, before cancelOrder could run a second time.
  if (order.canceled)
    return
  if (status === PENDING_PAYMENT && !isUnpaid(order))
    throw new Refusal('订单已支付，不能自动取消')
  // Payment belongs to the whole checkout, so the check uses its id. Cancelling while the result
  // is open could leave a paid order cancelled.
  if (chain.payments.isSettling(order.checkoutId))
    throw new Refusal('支付结果确认中，暂不能取消')
  if (!canCancel(order, chain.clock.now()))
    throw new Refusal('订单已在配送中，无法取消')
  cancelOrder(context.requireMember(), order, chain, { reason: CANCEL_REASONS[cancel_reason_id] ?? '' })
}

/** Pictures of the goods that were added to an order later: cancelling the order would cancel them too. */
function getAddedGoods({ order_id }: OrderFields, { chain, headers, requireMember }: CallContext) {
  const member = requireMember()
  const order = findOrder(member, order_id)
  // An unknown order gives an empty list instead of a refusal, and goods that the catalogue
  // doesn't have are skipped.
  return (order ? addedTo(member, order) : []).flatMap(({ lines }) => lines).flatMap(({ goods_id }) => {
    const goods = chain.goods.byId(goods_id)
    return goods ? [{ pic_url: goodsPicture(headers, goods) }] : []
  })
}

function deleteOrder(fields: OrderFields, context: CallContext) {
  const order = requireOrder(fields, context)
  // Relies on the order of the status values: what sorts before ORDER_COMPLETED counts as under
  // way. A cancelled order passes whatever its status.
  if (!order.canceled && statusOf(order, context.chain.clock.now()) < OrderStatus.ORDER_COMPLETED)
    throw new Refusal('订单进行中，暂不能删除')
  // Only marks the order; the record stays with the member and the list leaves it out.
  order.isDeleted = true
}

export const canComplete = (order: Order, now: Date) => order.way !== 'pickup' && statusOf(order, now) === OrderStatus.DELIVERING

function complete(fields: OrderFields, context: CallContext) {
  const order = requireOrder(fields, context)
  const now = context.chain.clock.now()
  if (!canComplete(order, now))
    throw new Refusal('订单暂不能确认收货')
  order.received = secondsOf(now)
}
