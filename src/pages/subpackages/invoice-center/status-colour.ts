import type { Numeric } from '@/utils/numeric'
import { InvoiceApplyStatus } from '@/constants/invoice'

const COLOURS: Partial<Record<string, string>> = {
  [InvoiceApplyStatus.PENDING_REVIEW]: 'text-orange',
  [InvoiceApplyStatus.REVIEW_PASSED_PROCESSING]: 'text-orange',
  [InvoiceApplyStatus.REVIEW_REJECTED]: 'text-red',
  [InvoiceApplyStatus.INVOICED]: 'text-primary',
  [InvoiceApplyStatus.INVOICE_FAILED]: 'text-red',
  [InvoiceApplyStatus.CANCELING]: 'text-red',
  [InvoiceApplyStatus.CANCELED]: 'text-neutral-66',
}

/** The class for an application's status; empty: the ordinary colour. */
export const invoiceStatusColour = (status: Numeric) => COLOURS[String(status)] ?? ''
