import type { CallContext, Calls } from '../core'
import type { Payable } from '../data/payments'
import { OrderStatus } from '../../src/constants/order'
import { PayErrno, PayStatus } from '../../src/constants/payment'
import { Refusal } from '../core'
import { cardOrderStatus } from '../data/card-orders'
import { toYuan } from '../data/money'
import { secondsOf } from '../data/orders'
import { payInfoOf } from '../store/payments'

/** The gift-card shop. */
export const cardCalls: Calls = {
  'api/order/detail': getOrder,
  'api/order/newpay': pay,
  'api/order/newpayrespond': getPayResult,
}

interface OrderFields { order_id: string }

function findOrder({ order_id }: OrderFields, { requireMember }: CallContext) {
  const order = requireMember().cardOrders.find(one => one.order_id === String(order_id))
  if (!order)
    throw new Refusal('订单不存在')
  return order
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
