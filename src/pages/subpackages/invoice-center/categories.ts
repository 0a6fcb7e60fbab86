import { InvoiceOrderCategory } from '@/constants/invoice'

const { ONLINE, IN_STORE, GIFT_CARD, COUPON_PACK } = InvoiceOrderCategory

export const INVOICE_ORDER_TYPE_TABS = [
  { key: String(ONLINE), name: '即时送/预售/全国送' },
  { key: String(IN_STORE), name: '门店消费' },
  { key: String(GIFT_CARD), name: '电子礼卡' },
  { key: String(COUPON_PACK), name: '特惠券包' },
]

export const FIRST_CATEGORY = INVOICE_ORDER_TYPE_TABS[0].key
