import type { GoodsItem } from './goods'
import type { StoreRecord } from './types'
import type { DeliveryTypeItem } from '@/constants/delivery'
import type { BookDeliveryType, BusinessType, PromotionTempType } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'

/** The cart of one store and delivery mode, as the store service keeps it. Flags are 1 or 0. */
export interface CartData {
  store: StoreRecord
  /** Every line is chosen for the order. */
  is_selected: number
  /** What goes out at once, or at a booked time of the day. */
  hour?: CartHour | null
  /** What is ordered days ahead, by the way it reaches the customer. */
  book?: CartBook[] | null
  /** What is sent by parcel. */
  nationwide?: CartNationwide | null
  /** What cannot be bought now. */
  lack_list?: CartLine[] | null
  /** To be told once. */
  taste_fresh_msg?: string

  total_real_price: Numeric
  total_goods_amount?: Numeric
  promotion_money?: Numeric
  /** Everything taken off. */
  total_promotion_money?: Numeric
  score_money?: Numeric
  coupon_money?: Numeric
  /** For the preparation of goods. */
  total_cost?: Numeric
  /** There are fees for the delivery. */
  delivery_plan_id?: Numeric
  deliver_fee?: Numeric
  delivery_info?: (CartFeeInfo & { free_deliver_fee?: Numeric }) | null
  /** What instant goods must come to, and what is missing. */
  start_delivery_amount?: Numeric
  delivery_amount?: Numeric
}

/** What a section of the cart says of its delivery fee. */
export interface CartSectionFee {
  is_selected?: number
  total_real_price?: Numeric
  delivery_plan_id?: Numeric
  deliver_fee?: Numeric
  /** From this amount on the basic fee is dropped, and what is missing. */
  delivery_free_amount?: Numeric
  diff_delivery_amount?: Numeric
  delivery_info?: CartFeeInfo | null
}

export interface CartFeeInfo {
  deliver_fee?: Numeric
  delivery_free_amount?: Numeric
  /** Markup. */
  note?: string
  detail?: FeePart[] | null
  discount?: FeePart | null
  coupon?: FeePart[] | null
}

export interface FeePart {
  name: string
  cost: Numeric
}

export interface CartHour extends CartSectionFee {
  bill: CartBill[]
  full_court?: StorewideExchange | null
}

export interface CartBook {
  book_delivery_type: BookDeliveryType
  bill: CartBill[]
  is_selected?: number
  total_real_price?: Numeric
}

export interface CartNationwide extends CartSectionFee {
  list: CartLine[]
  /** 2: sent free of charge. */
  is_postage?: Numeric
}

/** Goods of the cart that belong to one promotion, with what it adds to them. */
export interface CartBill {
  bill_id: Numeric
  label?: CartBillLabel | null
  promotion_bill: BillPromotion
  list: CartLine[]
  exchange_sale?: CartLine[] | null
  /** Gifts. */
  free_sale?: CartLine[] | null
}

export interface CartBillLabel {
  name?: string
  desc?: string
  /** Text of the link to the promotion. */
  promotion_name?: string
  /** Picture of a taste test's rules. */
  activity_detail_rule_url?: string
}

export interface BillPromotion {
  temp_type?: PromotionTempType | string
  bill_key?: string
  /** The promotion's condition is met. */
  is_standard?: Numeric | boolean
  /** 1: an automatically exposed promotion is a flash sale. */
  rule_position?: number
  /** Unix seconds. */
  end_time?: number
  /** Pieces to taste in one order; 0: any number. */
  try_activity_order_limit?: number
}

/** For any order that is large enough: goods at an exchange price. */
export interface StorewideExchange {
  bill_id: Numeric
  temp_type: PromotionTempType | string
  is_standard?: Numeric | boolean
  label?: CartBillLabel | null
  /** So many different goods may be taken. */
  exchange_sale_goods?: Numeric
  /** Those that were taken. */
  exchange_sale?: CartLine[] | null
  list?: ExchangeOffer[] | null
}

export interface ExchangeOffer extends GoodsItem {
  /** Pieces of the offer that are in the cart. */
  cart_quantity?: number
}

/** Pieces of one goods in the cart, all prepared and sent the same way. */
export interface CartLine extends GoodsItem {
  cart_id: string
  cart_num: number
  is_selected: number
  /** 1: what was chosen is no longer offered. */
  is_disable_property?: number
  specs_name?: string
  property_list?: CartProperty[] | null
  bill_key?: string
  /** Sent on with the order. */
  free_confirm?: unknown
  cart_business_type?: BusinessType
  order_delivery_type?: Numeric
  delivery_id?: Numeric
  item_id?: string
  is_promotion?: Numeric

  /** What the service says of the line: why it can't be bought, what changed, what limits it. */
  label_tips?: string
  label_short_name?: string
  limit_tips?: string
  quantity_tip?: string
  change_price_tip?: string
  batch_name?: string
  /** Pieces at the promotion's price. */
  promotion_quantity?: Numeric
  /** By so much it became cheaper. */
  reduce_price?: Numeric
  /** Pieces that were asked for; `quantity` can be had. */
  collection_quantity?: Numeric
  /** Price after all discounts. */
  pre_price?: Numeric
  /** Points for each piece. */
  score_num?: Numeric
  is_standard?: Numeric | boolean
  /** Most pieces of the goods to taste. */
  try_quantity?: Numeric

  delivery_at_name?: string
  half_to_take?: Numeric | boolean
  book_delivery_type?: BookDeliveryType
  delivery_time_range?: { date: string, period: string[] }[] | null
  start_delivery_at?: { date: string, period: string } | null

  is_show_arrival_notice?: Numeric
  /** A member's gift that can be taken out again. */
  is_deleted?: Numeric

  /** Of a gift: none are left, pieces that the promotion gives, pieces chosen, may be changed. */
  is_no_stock?: Numeric | boolean
  bill_free_quantity?: number
  cart_quantity?: number
  is_can_change?: number
}

export interface CartProperty {
  id: number | string
  name: string
  /** Surcharge. */
  cost?: Numeric
}

/** One chosen line as the settlement asks for it. */
export interface CartCheckItem extends Pick<CartLine, 'cart_id' | 'cart_type' | 'name' | 'goods_id' | 'h6_uuid' | 'pic_url' | 'property_list' | 'bill_key' | 'bill_id' | 'temp_type' | 'try_activity_id' | 'order_delivery_type' | 'cart_business_type' | 'delivery_id' | 'free_confirm'> {
  quantity: number
  retail_price: number
}

/** A goods that the customer has to hear of before the order goes on. */
export interface ChangedGoods extends GoodsItem {
  cart_id: string
  cart_business_type?: BusinessType
  property_list?: { goods_property_id?: Numeric, name: string }[] | null
  batch_name?: string
  /** By how many pieces the line changed. */
  diff_quantity?: number
}

export interface CartAnswer {
  goods: CartData
  delivery_type_list: DeliveryTypeItem[]
}

export interface CartSelectAnswer {
  list: CartData
  message?: string
  tips_quantity_list?: ChangedGoods[] | null
  tips_express_list?: ChangedGoods[] | null
}
