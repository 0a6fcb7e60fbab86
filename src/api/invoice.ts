import type { OrderGoodsLine } from './order-records'
import type { InvoiceTitleType } from '@/constants/invoice'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withTexts } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** Identifies one order in an application for an invoice. */
export interface InvoiceOrderRef {
  order_id: Numeric
  order_type: Numeric
  business_type: Numeric
}

/** An order for which the customer can apply for an invoice. */
export interface InvoiceOrder extends InvoiceOrderRef {
  /** The heading above the orders of its month, such as "2026年1月". */
  month: string
  store_name: string
  delivery_type_name?: string
  created_time: string
  /** The company that has sold the goods and issues the invoice. */
  account_company_id?: Numeric
  account_company_name?: string
  /** When another company took over the store, in Unix seconds; 0 if none did. */
  account_company_change_time?: Numeric
  goods_list?: OrderGoodsLine[] | null
  goods_count: Numeric
  real_amount: Numeric
}

interface InvoiceOrderQuery {
  page: number
  count: number
  /** An `InvoiceOrderCategory`. */
  order_type: number
  /** Days as "yyyy-MM-dd", or empty. */
  start_time: string
  end_time: string
  /** How many months back the orders can be. 0: any time, -1: between `start_time` and `end_time`. */
  nearly_month_num: number
}

interface InvoiceOrderPage {
  order_list?: InvoiceOrder[] | null
  /** The day of the customer's first order. */
  first_order_date?: string
  tip_msg?: string
}

export function getInvoiceOrders(body: InvoiceOrderQuery, options?: CallOptions) {
  return requestClient.post<InvoiceOrderPage | null>('api/invoice/getOrderList/', body, options)
}

/** What an invoice says about the customer, besides their name. */
export interface InvoiceTitleTexts {
  tax_no?: string
  register_address?: string
  register_phone?: string
  bank_name?: string
  bank_account?: string
  remark?: string
}

const TITLE_TEXTS = ['tax_no', 'register_address', 'register_phone', 'bank_name', 'bank_account', 'remark'] as const

/** A person or company to which invoices can be made out, as the customer has saved it. */
export interface InvoiceTitle extends InvoiceTitleTexts {
  id: Numeric
  title_type: Numeric
  title_name: string
  /** "1" marks the default title of its kind. */
  is_default?: Numeric
}

export async function getInvoiceTitles(uid: string, title_type: InvoiceTitleType, options?: CallOptions) {
  const titles = await requestClient.post<InvoiceTitle[] | null>('api/invoice/getTitleList/', { uid, title_type, page: 1, count: 100 }, options)
  return listOf(titles).map((title): InvoiceTitle => withTexts(title, 'title_name', ...TITLE_TEXTS))
}

export interface InvoiceTitleForm extends Required<InvoiceTitleTexts> {
  uid: string
  title_type: InvoiceTitleType
  title_name: string
  is_default: 0 | 1
}

export const addInvoiceTitle = (body: InvoiceTitleForm) => requestClient.write<unknown>('api/invoice/addTitle/', body)

export const updateInvoiceTitle = (body: InvoiceTitleForm & { id: Numeric }) => requestClient.write<unknown>('api/invoice/updateTitle/', body)

export const deleteInvoiceTitle = (uid: string, id: Numeric) => requestClient.write<unknown>('/api/invoice/deleteTitle/', { uid, id })

/** A company in the register. A search by name returns `name` and `code`, a look-up by `code` the other two fields. */
export interface InvoiceTitleSearchHit {
  name?: string
  code?: string
  /** The company's name on invoices, and its tax number. */
  kpName?: string
  kpCode?: string
}

/** Searches companies by their name (`search`), or looks up one by its `code`. The other field has to be empty. */
export async function searchInvoiceTitle(body: { search: string, code: string }, options?: CallOptions) {
  const hits = await requestClient.post<InvoiceTitleSearchHit[] | null>('api/invoice/titleSearch/', body, options)
  return listOf(hits).map((hit): InvoiceTitleSearchHit => withTexts(hit, 'name', 'code', 'kpName', 'kpCode'))
}

export interface InvoiceForm extends Required<InvoiceTitleTexts> {
  invoice_title_id: number
  invoice_title_type: InvoiceTitleType
  invoice_title: string
  receiver_email: string
  receiver_phone: string
}

/** The answer says how many invoices the customer will get, because each seller issues its own. */
export function applyForInvoice(body: InvoiceForm & { order_info: InvoiceOrderRef[] }) {
  return requestClient.write<{ success_num?: Numeric } | null>('api/invoice/apply/', body)
}

export const applyForInvoiceAgain = (body: InvoiceForm & { invoice_apply_id: string }) => requestClient.write<unknown>('api/invoice/applyAgain/', body)

/** An application for an invoice, as the list of applications shows it. */
export interface InvoiceApplyRecord {
  id: Numeric
  invoice_amount: Numeric
  /** An `InvoiceApplyStatus`. */
  status: Numeric
  status_name: string
  created_time: string
  invoice_title: string
  order_count: Numeric
}

/** `order_type`: an `InvoiceOrderCategory`. */
export function getInvoiceRecords(body: { order_type: number, page: number, count: number }, options?: CallOptions) {
  return requestClient.post<InvoiceApplyRecord[] | null>('api/invoice/getApplyRecord/', body, options)
}

/** An order that is part of an application for an invoice. */
export interface InvoiceRelatedOrder {
  order_id: Numeric
  store_name: string
  delivery_type_name?: string
  created_time: string
  /** An `OrderType`. */
  order_type: Numeric
  goods_list?: OrderGoodsLine[] | null
  goods_count: Numeric
  real_amount: Numeric
}

export function getInvoiceRelatedOrders(body: { invoice_apply_id: string, page: number, count: number }, options?: CallOptions) {
  return requestClient.post<InvoiceRelatedOrder[] | null>('api/invoice/getRelationOrder/', body, options)
}

/** An application for an invoice with all its details. */
export interface InvoiceApplication extends InvoiceTitleTexts {
  /** An `InvoiceApplyStatus`. */
  status?: Numeric
  status_name?: string
  fail_reason?: string
  /** The addresses of the invoice's pictures, separated by commas. */
  image_url?: string
  pdf_url?: string
  invoice_amount?: Numeric
  invoice_type_name?: string
  invoice_title_type?: Numeric
  invoice_title_id?: Numeric
  invoice_title?: string
  receiver_email?: string
  receiver_phone?: string
  order_count?: Numeric
  /** The questions to the customer before the invoice is cancelled, and before it is replaced by a new one. */
  cancel_msg?: string
  apply_again_msg?: string
}

export async function getInvoiceDetail(invoice_apply_id: string, options?: CallOptions): Promise<InvoiceApplication | null> {
  const application = await requestClient.post<InvoiceApplication | null>('api/invoice/getDetail/', { invoice_apply_id }, options)
  return application && withTexts(application, 'invoice_title', 'receiver_email', 'receiver_phone', ...TITLE_TEXTS)
}

export const cancelInvoice = (invoice_apply_id: string) => requestClient.write<unknown>('api/invoice/cancel/', { invoice_apply_id })

interface InvoiceReceiver { invoice_apply_id: string, receiver_email: string, receiver_phone: string }

export const updateInvoiceReceiver = (body: InvoiceReceiver) => requestClient.write<unknown>('api/invoice/updateReceiveInfo/', body)

/** Sends the invoice to the customer again. */
export const deliverInvoice = (body: InvoiceReceiver) => requestClient.post<unknown>('/api/invoice/delivery/', body)

/** Where the customer finds an order's invoice, or can apply for one. */
export interface OrderInvoiceEntry {
  /** An `InvoiceTargetType`. */
  target_type: Numeric
  invoice_apply_id?: Numeric
  order_type?: Numeric
  business_type?: Numeric
  total_amount?: Numeric
  real_amount?: Numeric
  nuonuo_url?: string
}

export function getOrderInvoiceUrl(order_id: Numeric, order_type: Numeric) {
  return requestClient.post<OrderInvoiceEntry>('api/order/invoiceurl', { order_id, order_type })
}

/** Like `getOrderInvoiceUrl`, for a purchase in a store. */
export const getOfflineOrderInvoiceUrl = (order_id: Numeric) => requestClient.post<OrderInvoiceEntry>('api/order/offlineInvoiceUrl', { order_id })
