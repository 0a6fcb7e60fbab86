import type { InvoiceOrder, InvoiceRelatedOrder } from '../../../src/api/invoice'
import type { CallContext } from '../../core'
import type { CardOrder } from '../../data/card-orders'
import type { InvoicedOrder } from '../../data/invoices'
import type { Order } from '../../data/orders'
import type { Plain } from '../../records'
import { InvoiceOrderCategory } from '../../../src/constants/invoice'
import { OrderKind, OrderStatus, OrderType } from '../../../src/constants/order'
import { lineRecord } from '../../card/records'
import { cardOrderStatus } from '../../data/card-orders'
import { isoDay, isoMinute } from '../../data/days'
import { Business } from '../../data/goods'
import { CARD_SELLER } from '../../data/invoices'
import { sum, toYuan } from '../../data/money'
import { RefundProgress, refundStatus, statusOf } from '../../data/order-progress'
import { orderTypeOf } from '../../data/orders'
import { deliveryOf, goodsLines } from '../orders/record'

/** The chain itself. Orders from partners' stores are not invoiced here: partners write their own invoices. */
const OWN_COMPANY = '1000001'

const CATEGORIES: Partial<Record<OrderKind, InvoiceOrderCategory>> = {
  [OrderKind.OFFLINE]: InvoiceOrderCategory.IN_STORE,
  [OrderKind.PRE_SALE_PROJECT]: InvoiceOrderCategory.COUPON_PACK,
}

export const categoryOf = ({ kind }: Order) => CATEGORIES[kind] ?? InvoiceOrderCategory.ONLINE

export const businessOf = ({ lines }: Order) => lines[0]?.business ?? Business.Instant

export const isOwnStore = (storeId: string, { chain }: CallContext) => chain.stores.byId(storeId)?.company_id === OWN_COMPANY

/** The amount that can be invoiced: without refunds, also those that are not decided yet, in cents. */
export function invoiceableAmount({ amount, refunds }: Order, now: Date) {
  const valid = refunds.filter(refund => refundStatus(refund, now) !== RefundProgress.Refused)
  return amount - sum(valid, ({ goods, feeCents, feeByCards }) => sum(goods, ({ cents, byCards }) => cents - byCards) + feeCents - feeByCards)
}

/** An order that can be invoiced, with its record for the app. */
interface Invoiceable extends InvoicedOrder {
  created: number
  record: Plain<InvoiceOrder>
}

const timeOf = (created: number) => isoMinute(new Date(created * 1000))

function monthOf(created: number) {
  const [year, month] = timeOf(created).split('-')
  return `${year}年${Number(month)}月`
}

function storeOrder(order: Order, context: CallContext): Invoiceable[] {
  const { stores, invoices, clock } = context.chain
  const now = clock.now()
  const store = stores.byId(order.storeId)
  const amount = invoiceableAmount(order, now)
  if (!store || !isOwnStore(order.storeId, context) || statusOf(order, now) !== OrderStatus.ORDER_COMPLETED || amount <= 0)
    return []
  const { order_id, created } = order
  const seller = invoices.sellerOf(store, created)
  const category = categoryOf(order)
  const record = {
    order_id,
    order_type: category,
    business_type: businessOf(order),
    month: monthOf(created),
    account_company_id: seller.id,
    account_company_name: seller.name,
    account_company_change_time: invoices.handedOverAt(store),
    ...shownOf(order, context),
    real_amount: toYuan(amount),
  }
  return [{ order_id, category, seller, amount, created, record }]
}

function cardOrder(order: CardOrder, context: CallContext): Invoiceable[] {
  const { order_id, amount, created } = order
  if (cardOrderStatus(order, context.chain.clock.now()) !== OrderStatus.ORDER_COMPLETED || amount <= 0)
    return []
  const record = {
    order_id,
    order_type: InvoiceOrderCategory.GIFT_CARD,
    business_type: 0,
    month: monthOf(created),
    account_company_id: CARD_SELLER.id,
    account_company_name: CARD_SELLER.name,
    account_company_change_time: 0,
    ...shownOfCards(order, context),
  }
  return [{ order_id, category: InvoiceOrderCategory.GIFT_CARD, seller: CARD_SELLER, amount, created, record }]
}

function shownOf(order: Order, context: CallContext) {
  return {
    store_name: context.chain.stores.byId(order.storeId)?.name ?? '',
    delivery_type_name: deliveryOf(order).name,
    created_time: timeOf(order.created),
    goods_list: goodsLines(order, context),
    goods_count: order.pack ? 1 : order.lines.length,
    real_amount: toYuan(order.amount),
  }
}

function shownOfCards({ goods, created, amount }: CardOrder, context: CallContext) {
  return {
    store_name: '禾岚电子礼卡',
    delivery_type_name: '',
    created_time: timeOf(created),
    goods_list: goods.map((line) => {
      const { goods_id, name, pic_url } = lineRecord(line, context)
      return { goods_id: String(goods_id), name, pic_url, quantity: line.num }
    }),
    goods_count: sum(goods, ({ num }) => num),
    real_amount: toYuan(amount),
  }
}

/** The orders for which the customer can still get an invoice, the newest first. */
export function invoiceableOrders(context: CallContext) {
  const member = context.requireMember()
  const { invoices, clock } = context.chain
  return [...member.orders.filter(({ isDeleted }) => !isDeleted).flatMap(order => storeOrder(order, context)), ...member.cardOrders.filter(({ isDeleted }) => !isDeleted).flatMap(order => cardOrder(order, context))]
    .filter(({ order_id }) => !invoices.liveFor(member, order_id, clock.now()))
    .sort((one, other) => other.created - one.created)
}

/** The record of an order on an application, even if the customer has deleted the order since. */
export function relatedOrder({ order_id }: InvoicedOrder, context: CallContext): Plain<InvoiceRelatedOrder>[] {
  const { orders, cardOrders } = context.requireMember()
  const order = orders.find(one => one.order_id === order_id)
  if (order)
    return [{ order_id, order_type: orderTypeOf(order), ...shownOf(order, context) }]
  return cardOrders.filter(one => one.order_id === order_id).map(one => ({ order_id, order_type: OrderType.ELECTRONIC_CARD, ...shownOfCards(one, context) }))
}

/** The day of the member's first order of any kind, or today if there is none. */
export function firstOrderDay({ chain, requireMember }: CallContext) {
  const { orders, cardOrders } = requireMember()
  const first = Math.min(...[...orders, ...cardOrders].map(({ created }) => created))
  return Number.isFinite(first) ? isoDay(new Date(first * 1000)) : isoDay(chain.clock.now())
}
