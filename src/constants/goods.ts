/** The most pieces of one goods that the cart takes. */
export const MOST_PIECES = 99

/** `is_lack` of a goods or cart line. */
export enum StockStatus {
  IN_STOCK = 0,
  OUT_OF_STOCK = 1,
  STOCK_LIMIT = 99,
}

/** `cart_type` of a goods or cart line: how it came into the cart. */
export enum CartType {
  REGULAR = 1,
  EXCHANGE = 2,
  GIFT = 3,
  TASTE_FRESH = 4,
  POINT_COLLECTION = 5,
  POINT_REDEMPTION = 6,
  TEST = 7,
  NATIONWIDE_DELIVERY = 8,
}

/** `temp_type` of a goods or a cart bill: the activity it belongs to. */
export enum PromotionTempType {
  PRODUCT = 1,
  PRODUCT_BUNDLE = 2,
  FLASH_SALE = 5,
  SINGLE_EXCHANGE = 6,
  BUNDLE_EXCHANGE = 7,
  CONDITIONAL_EXCHANGE = 8,
  STOREWIDE_EXCHANGE = 9,
  SINGLE_REWARD = 10,
  BUNDLE_REWARD = 11,
  CONDITIONAL_REWARD = 12,
  STOREWIDE_REWARD = 13,
  NEW_USER_GIFT = 14,
  AUTOMATED_EXPOSURE = 15,
  TASTE_FRESH = 16,
  POINT_COLLECTION = 17,
  TASTE_TEST = 18,
  POINT_REDEMPTION = 100,
}

/** `business_type` and `tab_type` of a goods, and the filter of goods lists. */
export enum BusinessType {
  /** Filter only: every goods. */
  ALL = 0,
  INSTANT_DELIVERY = 1,
  PRE_SALE = 2,
  /** Sold both for instant delivery and nationwide. */
  HOUR_NATIONWIDE_DELIVERY = 3,
  NATIONWIDE_DELIVERY = 4,
}

/** `sort_field` of goods lists. */
export enum GoodsSortField {
  SALES_VOLUME = '1',
  PRICE = '2',
}

/** `sort_type` of goods lists. */
export enum SortOrder {
  ASC = 1,
  DESC = 2,
}

/** `book_delivery_type` in the `book_config` of a pre-sale goods. */
export enum BookDeliveryType {
  DELIVERY_AND_STORE_PICKUP = 1,
  STORE_PICKUP_ONLY = 2,
  EXPRESS_DELIVERY = 3,
  LOCAL_DELIVERY = 4,
}

/** `source_type` of a cart or order line. */
export enum GoodsSourceType {
  /** A gift that comes with a member level. */
  BENEFIT = 1,
}

/** `is_remind` of the arrival-notice request. */
export enum RemindStatus {
  REMIND = 0,
  UNREEMIND = -1,
}

/** Zones of the taste-test goods list. */
export enum TryActivityType {
  Try = 'try',
  NewSold = 'new_sold',
  FirstSale = 'first_sale',
  OverTry = 'over_try',
}

/** Filters of the user's own taste tests. */
export enum MyTryListType {
  All = 'all',
  WaitEvaluation = 'wait_evaluation',
  Confirm = 'confirm',
  Payed = 'payed',
  Fail = 'fail',
}

/** Tabs of the taste-test balance records. */
export enum TryBalanceFlowType {
  All = 'all',
  Income = 'income',
  Pay = 'pay',
}

export const BOOK_DELIVERY_TYPE_TEXT: Readonly<Record<BookDeliveryType, string>> = {
  [BookDeliveryType.DELIVERY_AND_STORE_PICKUP]: '可外送',
  [BookDeliveryType.STORE_PICKUP_ONLY]: '自提',
  [BookDeliveryType.EXPRESS_DELIVERY]: '快递',
  [BookDeliveryType.LOCAL_DELIVERY]: '快递',
}

/** Lines that an activity put into the cart; they are no ordinary purchases. */
export const SPECIAL_CART_TYPES: ReadonlySet<CartType> = new Set([
  CartType.EXCHANGE,
  CartType.GIFT,
  CartType.POINT_COLLECTION,
  CartType.POINT_REDEMPTION,
])

/** Labels that tell how goods came into the cart, for the corner of their picture. Most goods have none. */
export const CART_TYPE_LABEL: Readonly<Record<CartType, string>> = {
  [CartType.REGULAR]: '',
  [CartType.EXCHANGE]: '换购',
  [CartType.GIFT]: '赠品',
  [CartType.TASTE_FRESH]: '尝鲜',
  [CartType.POINT_COLLECTION]: '集点',
  [CartType.POINT_REDEMPTION]: '积分兑换',
  [CartType.TEST]: '测评',
  [CartType.NATIONWIDE_DELIVERY]: '',
}

/** The gradient of `themeColors` behind a label of `CART_TYPE_LABEL`. */
export const CART_TYPE_COLOR: Readonly<Record<CartType, 'red' | 'orange' | 'green' | ''>> = {
  [CartType.REGULAR]: '',
  [CartType.EXCHANGE]: 'red',
  [CartType.GIFT]: 'red',
  [CartType.TASTE_FRESH]: 'red',
  [CartType.POINT_COLLECTION]: 'red',
  [CartType.POINT_REDEMPTION]: 'orange',
  [CartType.TEST]: 'green',
  [CartType.NATIONWIDE_DELIVERY]: '',
}
