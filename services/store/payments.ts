import type { CallContext, Calls } from '../core'
import type { Member } from '../data/members'
import type { Order } from '../data/orders'
import type { Payable, Trade } from '../data/payments'
import { PayChannel } from '../../src/constants/payment'
import { fileUrl, Refusal, WebPage } from '../core'
import { payAndDeliver } from '../data/coupon-packs'
import { amountToPay, findOrder, listTabOf, orderTypeOf, paidTogether, takesMore } from '../data/orders'
import { payPage } from './pay-page'

/** Payment of orders, and the pages on which customers pay outside the app. */
export const paymentCalls: Calls = {
  'apiv1/bank/list': listMethods,
  'api/order/pay': pay,
  'api/order/payrespond': ({ out_trade_no }: TradeFields, { chain, requireMember }: CallContext) => {
    requireMember()
    return { status: chain.payments.statusOf(out_trade_no) }
  },
  'api/bank/notify': receiveMoney,
  'api/bank/cashier': showCashier,
  'api/bank/pay': showBank,
}

interface TradeFields { out_trade_no: string }

const METHODS = [
  { currency: PayChannel.ALIPAY, name: '支付宝', picture: 'alipay', tip: '' },
  { currency: PayChannel.WECHAT, name: '微信支付', picture: 'wechat', tip: '' },
  { currency: PayChannel.WEB_CASHIER, name: '云端收银台', picture: 'cashier', tip: '' },
  { currency: PayChannel.BANK, name: '银行卡支付', picture: 'bank', tip: '立减优惠' },
]

/** The ways to pay. For a mini program, Alipay is left out, because a mini program can't open it. */
function listMethods(_: object, { headers, requireMember }: CallContext) {
  requireMember()
  const isApp = headers['source-client'] === 'app'
  return METHODS
    .filter(({ currency }) => isApp || currency !== PayChannel.ALIPAY)
    .map(({ picture, ...method }) => ({ ...method, logo: fileUrl(headers, `qorapp/icons/pay/${picture}.png`) }))
}

interface PayFields { order_id: string, currency: string | number }

function pay({ order_id, currency }: PayFields, context: CallContext) {
  const trade = context.chain.payments.begin(payableOf(context.requireMember(), order_id, context), String(currency))
  return payInfoOf(trade, context)
}

/** What the app hands to the payment app, or to a web view. */
export function payInfoOf({ out_trade_no, currency, order }: Trade, { headers }: CallContext) {
  if (currency === PayChannel.ALIPAY)
    return { out_trade_no, pay_info: `out_trade_no=${out_trade_no}&total_amount=${order.amount / 100}` }
  if (currency === PayChannel.WEB_CASHIER)
    return { out_trade_no, url: `http://${headers.host}/services/store/api/bank/cashier?out_trade_no=${out_trade_no}`, wx_appid: 'wx0000000000000079' }
  const timestamp = String(Math.floor(Date.now() / 1000))
  const signed = headers['source-client'] === 'app'
    ? { appid: 'wx0000000000000063', partnerid: '1900000000', prepayid: out_trade_no, package: 'Sign=WXPay', noncestr: out_trade_no, timestamp, sign: 'simulated' }
    : { timeStamp: timestamp, nonceStr: out_trade_no, package: `prepay_id=${out_trade_no}`, signType: 'RSA', paySign: 'simulated' }
  return { out_trade_no, ...signed }
}

function payableOf(member: Member, id: string, { chain }: CallContext): Payable {
  const order = findOrder(member, id)
  if (!order)
    throw new Refusal('订单不存在')
  return {
    order_id: order.checkoutId,
    amount: amountToPay(member, order),
    isPaid: () => Boolean(order.paid),
    isCanceled: () => Boolean(order.canceled),
    markPaid: () => void payAndDeliver(member, order, chain.clock.now()),
    news: newsOf(member, order),
  }
}

/** The payment's provider tells the chain that it has the customer's money. */
function receiveMoney({ out_trade_no, is_late }: TradeFields & { is_late?: boolean }, { chain }: CallContext) {
  const trade = chain.payments.byNumber(out_trade_no)
  if (!trade)
    throw new Refusal('支付单不存在')
  chain.payments.receive(trade, is_late)
}

function showCashier({ out_trade_no }: TradeFields, { chain }: CallContext) {
  const trade = chain.payments.byNumber(out_trade_no)
  if (!trade)
    throw new Refusal('支付单不存在')
  return new WebPage(payPage('云端收银台', trade, { type: 'outerPaySuccess', ...trade.order.news, hasPreSaleTake: false }))
}

interface BankFields { order_id: string, uid: string, currency: string }

function showBank({ order_id, uid, currency }: BankFields, context: CallContext) {
  const member = context.chain.members.all.find(one => one.uid === uid)
  if (!member)
    throw new Refusal('订单不存在')
  const trade = context.chain.payments.begin(payableOf(member, order_id, context), currency)
  const { canAddOrder, orderType, ...news } = { ...trade.order.news }
  return new WebPage(payPage('银行卡支付', trade, { type: 'zhaospay', is_add_order: canAddOrder, order_type: orderType, ...news }))
}

function newsOf(member: Member, order: Order): Payable['news'] {
  return {
    orderId: order.order_id,
    orderType: orderTypeOf(order),
    canAddOrder: takesMore(order) ? 1 : 0,
    isChildrenOrder: paidTogether(member, order).length > 1,
    orderListTab: listTabOf(order),
  }
}
