import type { CardOrderListItem } from '../../src/api/order-records'
import type { CallContext, Calls } from '../core'
import type { CardOrder } from '../data/card-orders'
import type { Payable } from '../data/payments'
import type { Plain } from '../store/cart/records'
import { OrderStatus } from '../../src/constants/order'
import { PayErrno, PayStatus } from '../../src/constants/payment'
import { fileUrl, Refusal } from '../core'
import { cardOrderStatus } from '../data/card-orders'
import { sum, toYuan } from '../data/money'
import { secondsOf } from '../data/orders'
import { pageOf } from '../store/orders/list'
import { payInfoOf } from '../store/payments'

/** The gift-card shop. */
export const cardCalls: Calls = {
  'api/order/lists': listOrders,
  'api/order/detail': getOrder,
  'api/order/cancel': cancelOrder,
  'api/order/delete': deleteOrder,
  'api/order/newpay': pay,
  'api/order/newpayrespond': getPayResult,
}

interface OrderFields { order_id: string }

function findOrder({ order_id }: OrderFields, { requireMember }: CallContext) {
  const order = requireMember().cardOrders.find(one => one.order_id === String(order_id) && !one.isDeleted)
  if (!order)
    throw new Refusal('订单不存在')
  return order
}

interface ListFields { page?: number, count?: number, status?: number | string, keyword?: string }

function listOrders({ status = 0, keyword = '', ...page }: ListFields, context: CallContext) {
  const { chain, requireMember } = context
  const now = chain.clock.now()
  const orders = requireMember().cardOrders.filter(order => !order.isDeleted && (!Number(status) || Number(cardOrderStatus(order, now)) === Number(status))).filter(({ goods }) => goods.some(({ name }) => name.includes(keyword))).sort((one, other) => other.created - one.created)
  return { list: pageOf(orders, page).map(order => orderRecord(order, context)) }
}

const NAMES: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.PENDING_PAYMENT]: '待支付',
  [OrderStatus.ORDER_COMPLETED]: '已完成',
  [OrderStatus.ORDER_CANCELED]: '已取消',
}

function orderRecord(order: CardOrder, { chain, headers }: CallContext): Plain<CardOrderListItem> {
  const code = cardOrderStatus(order, chain.clock.now())
  const isUnpaid = code === OrderStatus.PENDING_PAYMENT ? 1 : 0
  const isDone = code === OrderStatus.ORDER_COMPLETED ? 1 : 0
  return {
    order_id: order.order_id,
    created_time: String(order.created),
    status: { code, name: NAMES[code] ?? '' },
    goods_list: order.goods.map(({ goods_id, type }) => ({ goods_id, type, pic_url: fileUrl(headers, 'xcx/hlcard/card_main_bg.png') })),
    goods_total_num: sum(order.goods, ({ num }) => num),
    real_amount: toYuan(order.amount),
    status_cancel: isUnpaid,
    status_pay: isUnpaid,
    status_deleted: isUnpaid ? 0 : 1,
    status_invoice: isDone,
    status_card: isDone,
    status_gift_card: isDone,
    status_again: 0,
  }
}

/** A second cancel is no fault; a paid order stays. */
function cancelOrder(fields: OrderFields, context: CallContext) {
  const order = findOrder(fields, context)
  if (order.paid)
    throw new Refusal('订单已支付，不能取消')
  order.canceled ??= secondsOf(context.chain.clock.now())
}

function deleteOrder(fields: OrderFields, context: CallContext) {
  const order = findOrder(fields, context)
  if (cardOrderStatus(order, context.chain.clock.now()) === OrderStatus.PENDING_PAYMENT)
    throw new Refusal('订单待支付，暂不能删除')
  order.isDeleted = true
}

function getOrder(fields: OrderFields, context: CallContext) {
  const { chain } = context
  const order = findOrder(fields, context)
  return {
    order_id: order.order_id,
    real_amount: toYuan(order.amount),
    company_id: chain.stores.byId(order.storeId)?.company_id,
    store_id: order.storeId,
    status: { code: cardOrderStatus(order, chain.clock.now()) },
  }
}

function pay({ currency, ...fields }: OrderFields & { currency: string }, context: CallContext) {
  const { clock, payments } = context.chain
  const order = findOrder(fields, context)
  const payable: Payable = {
    order_id: order.order_id,
    amount: order.amount,
    isPaid: () => Boolean(order.paid),
    isCanceled: () => cardOrderStatus(order, clock.now()) === OrderStatus.ORDER_CANCELED,
    markPaid: () => order.paid ??= secondsOf(clock.now()),
  }
  return payInfoOf(payments.begin(payable, currency), context)
}

/** Answers nothing once the order is paid. */
function getPayResult({ out_trade_no }: { out_trade_no: string }, { chain, requireMember }: CallContext) {
  requireMember()
  if (chain.payments.statusOf(out_trade_no) !== PayStatus.PAID)
    throw new Refusal('支付结果确认中', PayErrno.NOT_SETTLED)
}
