import type { OrderSettlement, SettlementCard, SettlementCoupon, SettlementGoods, SettlementLine } from './settlement'
import type { DeliveryType } from '@/constants/delivery'
import type { BookDeliveryType } from '@/constants/goods'
import type { OrderListTab } from '@/constants/order'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'
import { readSettlement } from './settlement'

type Flag = 0 | 1

/** What both calls tell of the customer's choices. */
interface OrderChoices {
  store_id: string
  delivery_type: DeliveryType
  latitude: number
  longitude: number
  /** Empty: no saved address. */
  address_id: string
  /** The paid order that is being appended to. */
  add_order_id: string
  location_district: string
  /** A period of the day; empty: as soon as possible. */
  advance_time: string
  /** 1: on a later day. */
  is_nextday_advance: Flag
  score_bag_checked?: number
  card_voucher_list: SettlementCard[]
  other_card_list: SettlementCard[]
  /** The customer came from the partner mini program. */
  is_bind_third: Flag
  /** Lines whose new price was seen, joined by "_". */
  confirm_cart_id: string
}

export interface RecomputeLine extends Pick<SettlementLine, 'cart_id' | 'cart_type' | 'name' | 'goods_id' | 'h6_uuid' | 'pic_url' | 'property_list' | 'bill_key' | 'business_type' | 'order_delivery_type' | 'cart_business_type' | 'delivery_id'> {
  quantity: number
  book_delivery_type?: BookDeliveryType
}

export interface RecomputeRequest extends OrderChoices {
  list: RecomputeLine[]
  locate_latitude: number
  locate_longitude: number
  city: string
  is_change_address: Flag
  /** Left out, the service offers its own choice. */
  shopping_bag_checked?: Numeric
  /** One coupon that is not ticked stands for "none". */
  coupon_list: SettlementCoupon[]
  deliver_coupon_list: SettlementCoupon[]
}

export type OrderLine = Pick<SettlementLine, 'goods_id' | 'source_goods_id' | 'h6_uuid' | 'cart_id' | 'bill_id' | 'bill_key' | 'quantity' | 'cart_type' | 'is_selected' | 'trace_id' | 'scene' | 'property_id_list' | 'property_list' | 'specs_name' | 'free_confirm' | 'rank_id' | 'tag_id' | 'business_type' | 'start_delivery_at' | 'try_activity_id' | 'order_delivery_type' | 'cart_business_type' | 'delivery_id' | 'source_type' | 'source_id'>

type OrderAmounts = Pick<SettlementGoods, 'total_goods_amount' | 'other_fee' | 'discount_fee' | 'total_amount' | 'real_amount' | 'distance' | 'weight' | 'distance_fee' | 'weight_fee' | 'time_fee' | 'delay_minute' | 'discount_promotion_amount'>

export interface SubmitOrderRequest extends OrderChoices, OrderAmounts {
  list: OrderLine[]
  /** The pay channel. */
  currency: number
  deliver_fee?: Numeric
  delivery_plan_id?: Numeric
  deliver_time: Numeric
  /** Collects the order's points. */
  score_mobile: string
  memo: string
  consignee: string
  mobile: string
  coupon_list: SettlementCoupon[]
  deliver_coupon_list: SettlementCoupon[]
  card_discount_fee: Numeric
  lack_type: number
  channel_id: string
  /** Where the rider leaves the goods; 0: no rider comes. */
  at_the_door: number
}

/** Lines that keep the order back until the customer has looked at them. */
export type ChangedLines = Pick<OrderSettlement, 'tips_goods_list' | 'tips_quantity_list' | 'tips_express_list'>

export interface SubmitOrderAnswer extends Partial<ChangedLines> {
  order_id: string
  /** 1: goods can still be appended. */
  is_add_order?: Numeric
  /** The order was split into others. */
  is_children_order?: Numeric | boolean
  order_list_tab?: OrderListTab
  /** To be paid online. */
  real_amount?: Numeric
}

/** The screen tells of failures itself, as some are questions to the customer. */
const OWN_WORDS = { showError: false, tellLoginLost: true }

export const recomputeSettlement = async (body: RecomputeRequest) => readSettlement(await requestClient.post<OrderSettlement | null>('apiv1/cart/chgaddress', body, OWN_WORDS))

export const submitOrder = (body: SubmitOrderRequest) => requestClient.write<SubmitOrderAnswer>('apiv1/order/add', body, OWN_WORDS)
