/** How far the application for an invoice has come. */
export enum InvoiceApplyStatus {
  PENDING_REVIEW = '0',
  REVIEW_PASSED_PROCESSING = '10',
  REVIEW_REJECTED = '20',
  INVOICED = '30',
  INVOICE_FAILED = '40',
  CANCELING = '50',
  CANCELED = '60',
  RED_RUSH = '70',
}

/** Whom an invoice is made out to. */
export enum InvoiceTitleType {
  PERSONAL = 1,
  ENTERPRISE = 2,
}

/** How the invoice centre numbers the kinds of orders; `OrderType` does it differently. */
export enum InvoiceOrderCategory {
  ONLINE = 1,
  COUPON_PACK = 2,
  IN_STORE = 3,
  GIFT_CARD = 9,
}
