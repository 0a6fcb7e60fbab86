/** The state of an order. The services send it as text or as a number: turn it into text before you compare it. */
export enum OrderStatus {
  PENDING_PAYMENT = '10',
  PAID = '20',
  MERCHANT_ACCEPTED = '30',
  PREPARING_GOODS = '31',
  PENDING_DELIVERY = '35',
  PENDING_PICKUP = '40',
  DELIVERING = '50',
  DELIVERY_EXCEPTION = '55',
  DELIVERY_COMPLETED = '60',
  ORDER_COMPLETED = '70',
  CANCEL_REQUEST = '80',
  CANCEL_FAILED = '81',
  REFUND_REQUEST = '90',
  PARTIAL_REFUND_REQUEST = '95',
  REFUND_REQUEST_FAILED = '96',
  REFUND_PROCESSING = '97',
  REFUND_COMPLETED = '98',
  ORDER_CANCELED = '99',
  MANUAL_REFUND_PENDING = '100',
}

export const CLOSED_ORDER_STATUSES: readonly string[] = [
  OrderStatus.ORDER_COMPLETED,
  OrderStatus.REFUND_COMPLETED,
  OrderStatus.ORDER_CANCELED,
  OrderStatus.CANCEL_FAILED,
  OrderStatus.REFUND_REQUEST_FAILED,
]

/** An order's `type`. Not to be mixed up with its `order_type`, which numbers much the same things differently. */
export enum OrderKind {
  INSTANT_DELIVERY = 1,
  MEMBER_PRE_SALE = 2,
  PICKUP_CARD = 3,
  PRE_SALE_PROJECT = 4,
  PRE_SALE_GOODS = 5,
  OFFLINE = 6,
  HALF_DAY_DELIVERY = 7,
  NATIONWIDE_DELIVERY = 8,
}

/** An order's `order_type`, and the tab of the order list that holds it. */
export enum OrderType {
  INSTANT_DELIVERY = 1,
  PRE_SALE = 2,
  SPECIAL_COUPON_PACK = 4,
  OFFLINE = 6,
  LEGACY_MINI_PROGRAM_PRE_SALE = 7,
  NATIONWIDE_DELIVERY = 8,
  ELECTRONIC_CARD = 9,
  LEGACY_NATIONWIDE_DELIVERY = 81,
}

export const ORDER_LIST_TABS = [
  { key: String(OrderType.INSTANT_DELIVERY), name: '即时送' },
  { key: String(OrderType.PRE_SALE), name: '预售' },
  { key: String(OrderType.NATIONWIDE_DELIVERY), name: '全国送' },
  { key: String(OrderType.OFFLINE), name: '门店消费' },
  { key: String(OrderType.ELECTRONIC_CARD), name: '电子礼卡' },
  { key: String(OrderType.SPECIAL_COUPON_PACK), name: '特惠券包' },
] as const

/** Names of the order list's tabs, in answers of the services and in the options of the pages after a payment. */
export enum OrderListTab {
  HOUR = 'hour',
  BOOK = 'book',
  NATIONWIDE = 'nationwide',
}

export enum ElectronicCardGoodsType {
  REGULAR = '1',
  EXCHANGE = '2',
  GIFT = '3',
}

/** The state of a gift card that was sent to a friend. The services send it as text or as a number. */
export enum GiftStatus {
  UNCLAIMED = '1',
  CLAIMED = '2',
  RETURNED = '3',
  WITHDRAWN = '4',
}

/** An order that is still unpaid after this time is cancelled. */
export const PAY_WINDOW_SECONDS = 900
