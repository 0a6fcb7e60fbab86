/*
 * Handles a member's invoices from the choice of orders to the issued files. Applying splits the
 * chosen orders by seller and stores one application for each; the later calls find an application
 * by its id among the member's own. Its status is not read from a field but worked out from the
 * application and the clock, so it can change between two calls. Reissuing and cancelling need an
 * issued invoice, and both restart the application's time.
 */
import type { InvoiceApplication as ApplicationRecord, InvoiceApplyRecord, InvoiceForm, InvoiceOrderRef } from '../../../src/api/invoice'
import type { CallContext, Calls } from '../../core'
import type { InvoiceApplication } from '../../data/invoices'
import type { PageFields, Plain } from '../../records'
import { InvoiceApplyStatus, InvoiceTitleType } from '../../../src/constants/invoice'
import { fileUrl, Refusal } from '../../core'
import { isoDay, isoMinute } from '../../data/days'
import { invoicedAmount, invoiceStatus } from '../../data/invoices'
import { toYuan } from '../../data/money'
import { secondsOf } from '../../data/orders'
import { pageOf } from '../../records'
import { firstOrderDay, invoiceableOrders, relatedOrder } from './orders'
import { checkTitle, invoiceTitleCalls } from './titles'

export const invoiceCalls: Calls = {
  ...invoiceTitleCalls,
  'api/invoice/getOrderList': listOrders,
  'api/invoice/apply': apply,
  'api/invoice/applyAgain': applyAgain,
  'api/invoice/getApplyRecord': listApplications,
  'api/invoice/getRelationOrder': listRelatedOrders,
  'api/invoice/getDetail': getApplication,
  'api/invoice/cancel': cancel,
  'api/invoice/updateReceiveInfo': changeReceiver,
  'api/invoice/delivery': deliver,
}

interface OrderFields extends PageFields {
  order_type: number
  start_time?: string
  end_time?: string
  nearly_month_num?: number
}

const TIP = '订单完成后即可申请开票，使用优惠券、积分和储值卡支付的部分不计入开票金额。'

/** The day so many months ago. Empty for 0 and less, which stand for any day. */
function monthsAgo(months: number, now: Date) {
  if (months <= 0)
    return ''
  // `Date.UTC` carries over months below January: two months before 2024-01-15 is 2023-11-15. A
  // day that the month lacks runs into the next one, so a month before 2023-03-31 is 2023-03-03.
  // Reading the result back in UTC keeps the time zone from shifting the day.
  const [year, month, day] = isoDay(now).split('-').map(Number)
  return new Date(Date.UTC(year, month - 1 - months, day)).toISOString().slice(0, 10)
}

function listOrders({ order_type, start_time, end_time, nearly_month_num = 0, ...page }: OrderFields, context: CallContext) {
  // An explicit start wins over the number of months. If both are missing, `from` is empty, and
  // every day compares as later.
  const from = start_time || monthsAgo(Number(nearly_month_num), context.chain.clock.now())
  // Days are compared as text, which works because ISO days sort by date. Both ends of the range
  // are included.
  const wanted = invoiceableOrders(context).filter(({ category, created }) => {
    const day = isoDay(new Date(created * 1000))
    return category === Number(order_type) && day >= from && (!end_time || day <= end_time)
  })
  return { order_list: pageOf(wanted, page).map(({ record }) => record), first_order_date: firstOrderDay(context), tip_msg: TIP }
}

/**
 * Copies the known fields by name, so anything else in the request stays out of the stored form,
 * which `getApplication` later spreads into its answer.
 */
function readForm(fields: InvoiceForm): InvoiceForm {
  const { invoice_title_id, invoice_title_type, invoice_title, tax_no, register_address, register_phone, bank_name, bank_account, remark, receiver_email, receiver_phone } = fields
  checkTitle(invoice_title_type, invoice_title, tax_no)
  return { invoice_title_id, invoice_title_type, invoice_title, tax_no, register_address, register_phone, bank_name, bank_account, remark, receiver_email, receiver_phone }
}

/** Applies for one invoice from each seller. If one of the orders can't be invoiced, all are refused. */
function apply({ order_info = [], ...fields }: InvoiceForm & { order_info?: InvoiceOrderRef[] }, context: CallContext) {
  const { invoices, clock } = context.chain
  const form = readForm(fields)
  // The set counts an order that was sent twice once; otherwise the comparison of sizes below
  // would refuse it.
  const ids = new Set(order_info.map(({ order_id }) => String(order_id)))
  const orders = invoiceableOrders(context).filter(({ order_id }) => ids.has(order_id))
  // Runs before anything is stored: with three ids and only two orders that can be invoiced, no
  // application is made.
  if (!ids.size || orders.length < ids.size)
    throw new Refusal('部分订单已申请开票或暂不能开票，请重新选择')
  const sellers = new Set(orders.map(({ seller }) => seller))
  // Three orders from two sellers make two applications with the same form, and `success_num` is
  // 2.
  for (const seller of sellers) {
    const own = orders.filter(order => order.seller === seller).map(({ order_id, category, amount }) => ({ order_id, category, seller, amount }))
    invoices.apply(context.requireMember(), own, form, secondsOf(clock.now()))
  }
  return { success_num: sellers.size }
}

interface ApplicationFields { invoice_apply_id: string }

/**
 * Looks only among the member's own applications, so the id of somebody else's is refused just
 * like one that doesn't exist.
 */
function requireApplication({ invoice_apply_id }: ApplicationFields, { chain, requireMember }: CallContext) {
  const application = chain.invoices.applicationsOf(requireMember()).find(({ id }) => id === String(invoice_apply_id))
  if (!application)
    throw new Refusal('开票申请不存在')
  return application
}

const isInvoiced = (application: InvoiceApplication, { chain }: CallContext) => invoiceStatus(application, chain.clock.now()) === InvoiceApplyStatus.INVOICED

function applyAgain({ invoice_apply_id, ...fields }: InvoiceForm & ApplicationFields, context: CallContext) {
  const application = requireApplication({ invoice_apply_id }, context)
  const form = readForm(fields)
  if (!isInvoiced(application, context))
    throw new Refusal('当前状态不能申请重开')
  // Changes the application in place, so it keeps its id, orders and creation time. The new
  // `since` makes the time of this request the application's starting point.
  Object.assign(application, { form, since: secondsOf(context.chain.clock.now()), stands: undefined })
}

/** Cancels an invoice. A repeated call changes nothing and is not refused. */
function cancel(fields: ApplicationFields, context: CallContext) {
  const application = requireApplication(fields, context)
  // Has to come before the status check, which could refuse an application that is already
  // cancelled.
  if (application.isCanceled)
    return
  if (!isInvoiced(application, context))
    throw new Refusal('当前状态不能作废')
  Object.assign(application, { isCanceled: true, since: secondsOf(context.chain.clock.now()), stands: undefined })
}

/**
 * The `Record` type makes the compiler demand a name for each status added to the enum.
 */
const STATUS_NAMES: Record<InvoiceApplyStatus, string> = {
  [InvoiceApplyStatus.PENDING_REVIEW]: '待审核',
  [InvoiceApplyStatus.REVIEW_PASSED_PROCESSING]: '开票中',
  [InvoiceApplyStatus.REVIEW_REJECTED]: '审核不通过',
  [InvoiceApplyStatus.INVOICED]: '已开票',
  [InvoiceApplyStatus.INVOICE_FAILED]: '开票失败',
  [InvoiceApplyStatus.CANCELING]: '作废中',
  [InvoiceApplyStatus.CANCELED]: '已作废',
  [InvoiceApplyStatus.RED_RUSH]: '已红冲',
}

/**
 * Shared by the list and the detail, so both show the same status and amount.
 */
function stateOf(application: InvoiceApplication, { chain }: CallContext) {
  const status = invoiceStatus(application, chain.clock.now())
  return { status, status_name: STATUS_NAMES[status], invoice_amount: toYuan(invoicedAmount(application)), order_count: application.orders.length }
}

/** Whether the invoice was issued and so has files, even if it has been cancelled since. */
function wasInvoiced(application: InvoiceApplication, { chain }: CallContext) {
  return [InvoiceApplyStatus.INVOICED, InvoiceApplyStatus.CANCELED, InvoiceApplyStatus.RED_RUSH].includes(invoiceStatus(application, chain.clock.now()))
}

function listApplications({ order_type, ...page }: PageFields & { order_type: number }, context: CallContext) {
  // `filter` makes a new array, so reversing and sorting leave the source's order alone. The sort
  // is stable, so applications of the same second, such as those for two sellers in one request,
  // keep the reversed order.
  const own = context.chain.invoices.applicationsOf(context.requireMember())
    .filter(({ orders }) => orders[0].category === Number(order_type))
    .reverse()
    .sort((one, other) => other.created - one.created)
  return pageOf(own, page).map((application): Plain<InvoiceApplyRecord> => ({
    id: application.id,
    ...stateOf(application, context),
    created_time: isoMinute(new Date(application.created * 1000)),
    invoice_title: application.form.invoice_title,
  }))
}

function listRelatedOrders({ invoice_apply_id, ...page }: PageFields & ApplicationFields, context: CallContext) {
  // Pages are cut from the orders before their records are looked up, and `flatMap` drops an order
  // whose lookup gives an empty list.
  return pageOf(requireApplication({ invoice_apply_id }, context).orders, page).flatMap(order => relatedOrder(order, context))
}

function getApplication(fields: ApplicationFields, context: CallContext): Plain<ApplicationRecord> {
  const application = requireApplication(fields, context)
  const { form, file, reason = '' } = application
  const state = stateOf(application, context)
  // Without issued files, both URL fields are empty. With them, `image_url` holds two addresses in
  // one string, separated by a comma and a space.
  const hasFiles = wasInvoiced(application, context)
  const url = (name: string) => fileUrl(context.headers, `xcx/invoices/${file}/${name}`)
  return {
    ...state,
    ...form,
    fail_reason: reason,
    invoice_type_name: Number(form.invoice_title_type) === InvoiceTitleType.ENTERPRISE ? '企业' : '个人',
    image_url: hasFiles ? `${url('invoice.png')}, ${url('orders.png')}` : '',
    pdf_url: hasFiles ? url('invoice.pdf') : '',
    cancel_msg: '作废后原发票将冲红，不能再用于报销。确认要作废这张发票吗？',
    apply_again_msg: '提交后原发票将冲红，系统会按新的信息重新开具。确认要重开吗？',
  }
}

interface ReceiverFields extends ApplicationFields { receiver_email?: string, receiver_phone?: string }

/**
 * Replaces both receivers at once: sending only an email empties the phone number. The status
 * plays no part here.
 */
function changeReceiver({ receiver_email = '', receiver_phone = '', ...fields }: ReceiverFields, context: CallContext) {
  if (!receiver_email && !receiver_phone)
    throw new Refusal('请至少填写邮箱或手机号')
  const application = requireApplication(fields, context)
  application.form = { ...application.form, receiver_email, receiver_phone }
}

/**
 * Only writes to the log; the receivers in the request are not stored. A cancelled invoice can
 * still be sent, since its files exist.
 */
function deliver({ receiver_email, receiver_phone, ...fields }: ReceiverFields, context: CallContext) {
  const application = requireApplication(fields, context)
  if (!wasInvoiced(application, context) || !(receiver_email || receiver_phone))
    throw new Refusal('发票开具后才能发送')
  context.chain.log(`invoice ${application.id} sent again`)
}
