/** The kinds of orders, as the invoice centre numbers them: an `InvoiceOrderCategory` each. */
export const INVOICE_ORDER_TYPE_TABS = [
  { key: '1', name: '即时送/预售/全国送' },
  { key: '3', name: '门店消费' },
  { key: '9', name: '电子礼卡' },
  { key: '2', name: '特惠券包' },
]

export const FIRST_CATEGORY = INVOICE_ORDER_TYPE_TABS[0].key
