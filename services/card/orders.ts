import type { ElectronicCardCheckoutLine } from '../../src/api/gift-cards'
import type { CallContext, Calls } from '../core'
import type { CardOrderLine } from '../data/card-orders'
import type { Payable } from '../data/payments'
import type { PageFields } from '../records'
import { ElectronicCardGoodsType, OrderStatus } from '../../src/constants/order'
import { PayErrno, PayStatus } from '../../src/constants/payment'
import { Refusal } from '../core'
import { cardOrderStatus, newCardOrder } from '../data/card-orders'
import { BONUS_CARD, BONUS_FROM, giftCardById, piecesLeft } from '../data/gift-cards'
import { sum, toCents, toYuan } from '../data/money'
import { secondsOf } from '../data/orders'
import { pageOf } from '../records'
import { payInfoOf } from '../store/payments'
import { detailRecord, lineRecord, orderRecord } from './records'

/** Buying gift cards: from the cart check to the paid cards in the buyer's card pack. */
export const cardOrderCalls: Calls = {
  'api/cart/check': checkCart,
  'api/order/add': addOrder,
  'api/order/lists': listOrders,
  'api/order/detail': (fields: OrderFields, context) => detailRecord(findOrder(fields, context), context),
  'api/order/cancel': cancelOrder,
  'api/order/delete': deleteOrder,
  'api/order/newpay': pay,
  'api/order/newpayrespond': getPayResult,
}

interface CartFields { company_id?: number | string, list?: ElectronicCardCheckoutLine[] }

/** Prices the cards that a customer wants to buy, and refuses those that the shop can't sell now. */
function priceLines({ company_id, list = [] }: CartFields, { chain }: CallContext) {
  const now = chain.clock.now()
  const lines = list.map(({ goods_id, quantity }): CardOrderLine => {
    const goods = giftCardById(goods_id)
    if (!goods || goods.isOffShelf || goods.goods_id === BONUS_CARD || goods.company_id !== String(company_id))
      throw new Refusal('礼卡已下架')
    if (!Number.isInteger(quantity) || quantity <= 0)
      throw new Refusal('购买数量有误')
    if (quantity > (piecesLeft(goods, chain.members.all, now) ?? Infinity))
      throw new Refusal(`${goods.name}库存不足`)
    return { goods_id: goods.goods_id, name: goods.name, type: ElectronicCardGoodsType.REGULAR, num: quantity, price: toCents(goods.price) }
  })
  if (!lines.length)
    throw new Refusal('请选择礼卡')
  return { lines, amount: sum(lines, ({ num, price }) => num * price) }
}

const bonusLine = (): CardOrderLine => ({ goods_id: BONUS_CARD, name: giftCardById(BONUS_CARD)!.name, type: ElectronicCardGoodsType.GIFT, num: 1, price: 0 })
const hasBonus = (amount: number) => amount >= toCents(BONUS_FROM)

const storeOf = ({ chain }: CallContext, company: unknown) => chain.stores.all.find(({ company_id }) => company_id === String(company))?.store_id ?? ''

function checkCart(fields: CartFields, context: CallContext) {
  context.requireMember()
  const { lines, amount } = priceLines(fields, context)
  const { quantity, ...bonus } = lineRecord(bonusLine(), context)
  return {
    store_id: storeOf(context, fields.company_id),
    virtual_goods: [{
      goods_list: lines.map(line => lineRecord(line, context)),
      free_sale_list: [{ ...bonus, free_stock: quantity }],
      bill: { is_standard: hasBonus(amount) },
    }],
    real_amount: toYuan(amount),
    order_type: 3,
  }
}

function addOrder(fields: CartFields, context: CallContext) {
  const member = context.requireMember()
  const { lines, amount } = priceLines(fields, context)
  const order = newCardOrder({
    created: secondsOf(context.chain.clock.now()),
    storeId: storeOf(context, fields.company_id),
    amount,
    goods: hasBonus(amount) ? [...lines, bonusLine()] : lines,
  })
  member.cardOrders.push(order)
  return { order_id: order.order_id }
}

interface OrderFields { order_id: string }

function findOrder({ order_id }: OrderFields, { requireMember }: CallContext) {
  const order = requireMember().cardOrders.find(one => one.order_id === String(order_id) && !one.isDeleted)
  if (!order)
    throw new Refusal('订单不存在')
  return order
}

interface ListFields extends PageFields { status?: number | string, keyword?: string }

function listOrders({ status = 0, keyword = '', ...page }: ListFields, context: CallContext) {
  const { chain, requireMember } = context
  const now = chain.clock.now()
  const orders = requireMember().cardOrders.filter(order => !order.isDeleted && (!Number(status) || Number(cardOrderStatus(order, now)) === Number(status))).filter(({ goods }) => goods.some(({ name }) => name.includes(keyword))).sort((one, other) => other.created - one.created)
  return { list: pageOf(orders, page).map(order => orderRecord(order, context)) }
}

/** Cancels an order, unless it is paid or a payment is on its way. Cancelling it twice is allowed. */
function cancelOrder(fields: OrderFields, context: CallContext) {
  const { clock, payments } = context.chain
  const order = findOrder(fields, context)
  if (order.paid)
    throw new Refusal('订单已支付，不能取消')
  if (payments.isSettling(order.order_id))
    throw new Refusal('支付结果确认中，暂不能取消')
  order.canceled ??= secondsOf(clock.now())
}

function deleteOrder(fields: OrderFields, context: CallContext) {
  const order = findOrder(fields, context)
  if (cardOrderStatus(order, context.chain.clock.now()) === OrderStatus.PENDING_PAYMENT)
    throw new Refusal('订单待支付，暂不能删除')
  order.isDeleted = true
}

function pay({ currency, ...fields }: OrderFields & { currency: string }, context: CallContext) {
  const { cardPack, clock, payments } = context.chain
  const member = context.requireMember()
  const order = findOrder(fields, context)
  const payable: Payable = {
    order_id: order.order_id,
    amount: order.amount,
    isPaid: () => Boolean(order.paid),
    isCanceled: () => cardOrderStatus(order, clock.now()) === OrderStatus.ORDER_CANCELED,
    markPaid() {
      if (order.paid)
        return
      order.paid = secondsOf(clock.now())
      order.paidBy = String(currency)
      for (const { goods_id, num } of order.goods)
        Array.from({ length: num }, () => cardPack.issue(member, giftCardById(goods_id)!, clock.now()))
    },
  }
  return payInfoOf(payments.begin(payable, currency), context)
}

/** Answers without data once the order is paid, and refuses until then. */
function getPayResult({ out_trade_no }: { out_trade_no: string }, { chain, requireMember }: CallContext) {
  requireMember()
  if (chain.payments.statusOf(out_trade_no) !== PayStatus.PAID)
    throw new Refusal('支付结果确认中', PayErrno.NOT_SETTLED)
}
