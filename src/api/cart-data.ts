import type { GoodsItem } from './goods'
import type { StoreRecord } from './types'
import type { DeliveryTypeItem } from '@/constants/delivery'
import type { BookDeliveryType, BusinessType, PromotionTempType } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'

/** The cart of one store and delivery mode, as the store service keeps it. Flags are 1 or 0. */
export interface CartData {
  store: StoreRecord
  /** 1: all lines that can be bought are chosen for the order. */
  is_selected: number
  /** Goods for instant delivery or pickup, at once or at a time that the customer chooses. */
  hour?: CartHour | null
  /** Pre-sale goods, which are ordered days ahead. One entry for each way of delivery. */
  book: CartBook[]
  /** Goods that are sent by parcel. */
  nationwide?: CartNationwide | null
  /** Lines that can't be bought now. */
  lack_list: CartLine[]
  /** A message for the customer, shown once as a toast. */
  taste_fresh_msg?: string

  total_real_price: Numeric
  total_goods_amount?: Numeric
  promotion_money?: Numeric
  /** All discounts together. */
  total_promotion_money?: Numeric
  score_money?: Numeric
  coupon_money?: Numeric
  /** The surcharges for preparing goods. */
  total_cost?: Numeric
  /** Set if there is a delivery fee. */
  delivery_plan_id?: Numeric
  deliver_fee?: Numeric
  delivery_info?: (CartFeeInfo & { free_deliver_fee?: Numeric }) | null
  /** The minimum value of the goods for instant delivery, and how much is missing to it. */
  start_delivery_amount?: Numeric
  delivery_amount?: Numeric
}

/** The total and the delivery fee of one section of the cart. */
export interface CartSectionFee {
  is_selected?: number
  total_real_price?: Numeric
  delivery_plan_id?: Numeric
  deliver_fee?: Numeric
  /** The amount from which the basic delivery fee is dropped, and how much is missing to it. */
  delivery_free_amount?: Numeric
  diff_delivery_amount?: Numeric
  delivery_info?: CartFeeInfo | null
}

export interface CartFeeInfo {
  deliver_fee?: Numeric
  delivery_free_amount?: Numeric
  /** Explains the fee, as HTML. */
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

/** The cart's lines that belong to one promotion, with the exchange goods and gifts that it adds. */
export interface CartBill {
  bill_id: Numeric
  label?: CartBillLabel | null
  promotion_bill: BillPromotion
  list: CartLine[]
  exchange_sale: CartLine[]
  /** Gifts. */
  free_sale: CartLine[]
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
  /** For `PromotionTempType.AUTOMATED_EXPOSURE`: 1 if the promotion is a flash sale. */
  rule_position?: number
  /** Unix seconds. */
  end_time?: number
  /** How many taste-test pieces one order can contain. 0: any number. */
  try_activity_order_limit?: number
}

/** A promotion for any order that is large enough: it offers some goods at a lower price. */
export interface StorewideExchange {
  bill_id: Numeric
  temp_type: PromotionTempType | string
  is_standard?: Numeric | boolean
  label?: CartBillLabel | null
  /** How many different goods the customer can take from the offers. */
  exchange_sale_goods?: Numeric
  /** The goods that the customer has taken. */
  exchange_sale: CartLine[]
  list: ExchangeOffer[]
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
  /** 1: the chosen options are no longer offered. */
  is_disable_property?: number
  specs_name?: string
  property_list?: CartProperty[] | null
  bill_key?: string
  /** Not used by the app, only sent back with the settlement request and the order. */
  free_confirm?: unknown
  cart_business_type?: BusinessType
  order_delivery_type?: Numeric
  delivery_id?: Numeric
  item_id?: string
  is_promotion?: Numeric

  /** Texts from the service: why the line can't be bought, what has changed, what limits it. */
  label_tips?: string
  label_short_name?: string
  limit_tips?: string
  quantity_tip?: string
  change_price_tip?: string
  batch_name?: string
  /** Pieces at the promotion's price. */
  promotion_quantity?: Numeric
  /** How much cheaper a piece is than when it was added to the cart. */
  reduce_price?: Numeric
  /** How many pieces the customer wants. `quantity` is how many can be bought. */
  collection_quantity?: Numeric
  /** The estimated price of a piece after all discounts. */
  pre_price?: Numeric
  /** How many points a piece costs. */
  score_num?: Numeric
  is_standard?: Numeric | boolean
  /** How many pieces of the goods the customer can have for a taste test. */
  try_quantity?: Numeric

  delivery_at_name?: string
  half_to_take?: Numeric | boolean
  book_delivery_type?: BookDeliveryType
  delivery_time_range?: { date: string, period: string[] }[] | null
  start_delivery_at?: { date: string, period: string } | null

  is_show_arrival_notice?: Numeric
  /** Whether the customer can delete a member's gift that is not available now. */
  is_deleted?: Numeric

  /**
   * For gifts: whether none is left, how many pieces the promotion gives, how many the customer gets, and whether they
   * can choose another gift.
   */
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

/** A chosen line, as the settlement request contains it. */
export interface CartCheckItem extends Pick<CartLine, 'cart_id' | 'cart_type' | 'name' | 'goods_id' | 'h6_uuid' | 'pic_url' | 'property_list' | 'bill_key' | 'bill_id' | 'temp_type' | 'try_activity_id' | 'order_delivery_type' | 'cart_business_type' | 'delivery_id' | 'free_confirm'> {
  quantity: number
  retail_price: number
}

/** A goods that has changed or can't be delivered. The customer has to see it before the order goes on. */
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
