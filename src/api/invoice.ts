import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

export const getInvoiceDetail = <Answer>(body: object) => requestClient.post<Answer>('api/invoice/getDetail/', body)

export const searchInvoiceTitle = <Answer>(body: object) => requestClient.post<Answer>('api/invoice/titleSearch/', body)

/** How the invoice of an order can be had. */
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

/** Of a purchase in a store. */
export const getOfflineOrderInvoiceUrl = (order_id: Numeric) => requestClient.post<OrderInvoiceEntry>('api/order/offlineInvoiceUrl', { order_id })
