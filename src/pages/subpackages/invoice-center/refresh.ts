import { queryClient } from '@/utils/query-client'

export const INVOICE_ORDERS = 'invoice-order-list'
export const INVOICE_RECORDS = 'invoice-record-list'
export const INVOICE_DETAIL = 'invoice-detail'

/** To be called when orders may have got an invoice or lost it. Loads their lists again, and clears the ticks. */
export function refreshInvoiceOrders() {
  uni.$emit(INVOICE_ORDERS)
  queryClient.resetQueries({ queryKey: [INVOICE_ORDERS] })
}

/** To be called when an application for an invoice is new or has changed. Loads the applications again. */
export function refreshInvoiceRecords() {
  queryClient.invalidateQueries({ queryKey: [INVOICE_RECORDS] })
  queryClient.invalidateQueries({ queryKey: [INVOICE_DETAIL] })
}
