import type { CallContext, Calls } from '../../core'
import type { OrderFields } from './change'
import { OrderKind, OrderStatus, OrderType } from '../../../src/constants/order'
import { Refusal } from '../../core'
import { cardOrderStatus } from '../../data/card-orders'
import { Business } from '../../data/goods'
import { toYuan } from '../../data/money'
import { statusOf } from '../../data/order-progress'
import { requireOrder } from './change'

/** Where the invoice of an order is asked for. */
export const invoiceEntryCalls: Calls = {
  'api/order/invoiceurl': getInvoiceEntry,
  'api/order/offlineInvoiceUrl': getInvoiceEntry,
}

/** What the invoices' own pages call the kinds of orders. */
enum InvoiceTab {
  Online = 1,
  CouponPack = 2,
  InStore = 3,
  GiftCard = 9,
}

enum Target {
  OutsidePage = 2,
  Form = 3,
}

/** Partners write their invoices themselves. */
const OWN_COMPANY = '1000001'

function entryOf(order_type: InvoiceTab, cents: number, business_type = Business.Instant) {
  return { target_type: Target.Form, invoice_apply_id: 0, order_type, business_type, total_amount: toYuan(cents), real_amount: toYuan(cents), nuonuo_url: '' }
}

function getInvoiceEntry({ order_id, order_type }: OrderFields & { order_type?: number | string }, context: CallContext) {
  const { chain, headers, requireMember } = context
  const now = chain.clock.now()
  if (Number(order_type) === OrderType.ELECTRONIC_CARD) {
    const cardOrder = requireMember().cardOrders.find(one => one.order_id === String(order_id))
    if (!cardOrder || cardOrderStatus(cardOrder, now) !== OrderStatus.ORDER_COMPLETED)
      throw new Refusal('订单暂不能开票')
    return entryOf(InvoiceTab.GiftCard, cardOrder.amount)
  }
  const order = requireOrder({ order_id }, context)
  if (statusOf(order, now) !== OrderStatus.ORDER_COMPLETED)
    throw new Refusal('订单暂不能开票')
  const tab = order.kind === OrderKind.OFFLINE ? InvoiceTab.InStore : order.kind === OrderKind.PRE_SALE_PROJECT ? InvoiceTab.CouponPack : InvoiceTab.Online
  const entry = entryOf(tab, order.amount, order.lines[0]?.business)
  if (chain.stores.byId(order.storeId)?.company_id === OWN_COMPANY)
    return entry
  return { ...entry, target_type: Target.OutsidePage, nuonuo_url: `http://${headers.host}/services/site/#/pages/invoice/index` }
}
