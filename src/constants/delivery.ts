export enum DeliveryType {
  HUMMINGBIRD = 0,
  SELF = 1,
  HELAN_DELIVERY = 2,
  STORE_PURCHASE = 3,
  MEITUAN = 4,
  MERCHANT_SELF_DELIVERY = 5,
  MEMBER_EXCLUSIVE = 6,
  DAFENG_DELIVERY = 7,
  HELAN_DELIVERY_SERVICE = 8,
  DADA = 9,
  PLATFORM_DELIVERY = 10,
  SF_CITY_EXPRESS = 11,
  PRE_SALE_EXPRESS = 12,
  PRE_SALE_CITY = 13,
  HALF_DAY_DELIVERY = 14,
  NATIONWIDE_DELIVERY = 15,
}

export const DELIVERY_TYPE_NAMES: Readonly<Record<DeliveryType, string>> = {
  [DeliveryType.HUMMINGBIRD]: '蜂鸟',
  [DeliveryType.SELF]: '自提',
  [DeliveryType.HELAN_DELIVERY]: '禾岚送',
  [DeliveryType.STORE_PURCHASE]: '门店购',
  [DeliveryType.MEITUAN]: '美团',
  [DeliveryType.MERCHANT_SELF_DELIVERY]: '商家自配送',
  [DeliveryType.MEMBER_EXCLUSIVE]: '会员专供',
  [DeliveryType.DAFENG_DELIVERY]: '大风配送',
  [DeliveryType.HELAN_DELIVERY_SERVICE]: '禾岚配送',
  [DeliveryType.DADA]: '达达',
  [DeliveryType.PLATFORM_DELIVERY]: '平台专送',
  [DeliveryType.SF_CITY_EXPRESS]: '顺丰同城',
  [DeliveryType.PRE_SALE_EXPRESS]: '预售快递配送',
  [DeliveryType.PRE_SALE_CITY]: '预售同城配送',
  [DeliveryType.HALF_DAY_DELIVERY]: '定时达',
  [DeliveryType.NATIONWIDE_DELIVERY]: '全国送',
}

/** All types whose delivery starts as soon as the order is packed. */
export const INSTANT_DELIVERY_TYPES: readonly DeliveryType[] = [
  DeliveryType.HUMMINGBIRD,
  DeliveryType.HELAN_DELIVERY,
  DeliveryType.STORE_PURCHASE,
  DeliveryType.MEITUAN,
  DeliveryType.MERCHANT_SELF_DELIVERY,
  DeliveryType.MEMBER_EXCLUSIVE,
  DeliveryType.DAFENG_DELIVERY,
  DeliveryType.HELAN_DELIVERY_SERVICE,
  DeliveryType.DADA,
  DeliveryType.PLATFORM_DELIVERY,
  DeliveryType.SF_CITY_EXPRESS,
]

export enum BusinessTypeName {
  INSTANT_DELIVERY = '即时送',
  SCHEDULED_DELIVERY = '定时达',
  PRE_SALE = '预售',
  NATIONWIDE_DELIVERY = '全国送',
}

/** Whether a booked slot is for delivery or for pickup. */
export enum ScheduleTimeType {
  DELIVERY = 'delivery',
  PICKUP = 'pickup',
}

/** One of the delivery types that a store offers. */
export interface DeliveryTypeItem {
  delivery_type: DeliveryType
  name: string
}

/** The period of an order that is to come as soon as possible: always on the day of the order. */
export const AT_ONCE = '立即送出'

/** A booked delivery or pickup slot. */
export interface ScheduledTime {
  /** The day as the customer sees it, which may be a word such as "今天". */
  date: string
  /** The period as the services write it, such as "18:00-19:00". */
  timeRange: string
  /** The calendar day, such as "2026-03-01". */
  canonicalDate: string
}
