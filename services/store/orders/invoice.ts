/*
 * Decides where the app goes when the customer asks for an order's invoice: to an application that
 * exists, to the form, or to an outside page. The handler tries these cases in turn and returns at
 * the first that fits, refusing orders that can't be invoiced yet. Both paths share one handler.
 */
import type { OrderInvoiceEntry } from '../../../src/api/invoice'
import type { CallContext, Calls } from '../../core'
import type { OrderFields } from './change'
import { InvoiceOrderCategory } from '../../../src/constants/invoice'
import { OrderStatus, OrderType } from '../../../src/constants/order'
import { Refusal } from '../../core'
import { cardOrderStatus } from '../../data/card-orders'
import { Business } from '../../data/goods'
import { toYuan } from '../../data/money'
import { statusOf } from '../../data/order-progress'
import { businessOf, categoryOf, invoiceableAmount, isOwnStore } from '../invoices/orders'
import { requireOrder } from './change'

/** Tells the app which page to open for the invoice of an order. */
export const invoiceEntryCalls: Calls = {
  'api/order/invoiceurl': getInvoiceEntry,
  'api/order/offlineInvoiceUrl': getInvoiceEntry,
}

/**
 * The numbers go to the app as target_type, so they are part of its interface.
 */
enum Target {
  Application = 1,
  OutsidePage = 2,
  Form = 3,
}

/**
 * Starts from the form as target and shows the same amount twice; callers override fields by
 * spreading the result.
 */
function entryOf(order_type: InvoiceOrderCategory, cents: number, business_type = Business.Instant) {
  return { target_type: Target.Form, invoice_apply_id: 0, order_type, business_type, total_amount: toYuan(cents), real_amount: toYuan(cents), nuonuo_url: '' }
}

function getInvoiceEntry(fields: OrderFields & { order_type?: number | string }, context: CallContext): OrderInvoiceEntry {
  const { chain, headers, requireMember } = context
  const now = chain.clock.now()
  const application = chain.invoices.liveFor(requireMember(), String(fields.order_id), now)
  // Comes before the checks below, so an application stays reachable even if the order would now
  // be refused. Its amounts are sent as zero.
  if (application)
    return { ...entryOf(application.orders[0].category, 0), target_type: Target.Application, invoice_apply_id: application.id }
  // Card orders are kept in a list of their own, so they must be handled before requireOrder looks
  // for a goods order.
  if (Number(fields.order_type) === OrderType.ELECTRONIC_CARD) {
    const cardOrder = requireMember().cardOrders.find(one => one.order_id === String(fields.order_id))
    if (!cardOrder || cardOrderStatus(cardOrder, now) !== OrderStatus.ORDER_COMPLETED)
      throw new Refusal('订单暂不能开票')
    return entryOf(InvoiceOrderCategory.GIFT_CARD, cardOrder.amount)
  }
  const order = requireOrder(fields, context)
  const amount = invoiceableAmount(order, now)
  // A finished order is refused too when nothing is left to invoice.
  if (statusOf(order, now) !== OrderStatus.ORDER_COMPLETED || amount <= 0)
    throw new Refusal('订单暂不能开票')
  const entry = entryOf(categoryOf(order), amount, businessOf(order))
  if (isOwnStore(order.storeId, context))
    return entry
  // The order belongs to another store, so only target and address change. The address uses the
  // host that the request came to.
  return { ...entry, target_type: Target.OutsidePage, nuonuo_url: `http://${headers.host}/services/site/#/pages/invoice/index` }
}
