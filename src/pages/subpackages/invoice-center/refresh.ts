import { queryClient } from '@/utils/query-client'

export const INVOICE_ORDERS = 'invoice-order-list'
export const INVOICE_RECORDS = 'invoice-record-list'
export const INVOICE_DETAIL = 'invoice-detail'

/** Some orders can be invoiced no longer, or again: their lists begin anew, and those that are ticked count no more. */
export function refreshInvoiceOrders() {
  uni.$emit(INVOICE_ORDERS)
  queryClient.resetQueries({ queryKey: [INVOICE_ORDERS] })
}

/** There is a new application, or one is no longer what it was. */
export function refreshInvoiceRecords() {
  queryClient.invalidateQueries({ queryKey: [INVOICE_RECORDS] })
  queryClient.invalidateQueries({ queryKey: [INVOICE_DETAIL] })
}
