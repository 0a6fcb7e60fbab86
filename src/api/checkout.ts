import type { OrderSettlement, SettlementCard, SettlementCoupon, SettlementGoods, SettlementLine } from './settlement'
import type { DeliveryType } from '@/constants/delivery'
import type { BookDeliveryType } from '@/constants/goods'
import type { OrderListTab } from '@/constants/order'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'
import { readSettlement } from './settlement'

type Flag = 0 | 1

/** The customer's choices, which are sent for a new settlement and for the order itself. */
interface OrderChoices {
  store_id: string
  delivery_type: DeliveryType
  latitude: number
  longitude: number
  /** Empty if the delivery address is not a saved one. */
  address_id: string
  /** The paid order to which the customer is adding goods. */
  add_order_id: string
  location_district: string
  /** A period of the day; empty: as soon as possible. */
  advance_time: string
  /** 1: `advance_time` is on a later day. */
  is_nextday_advance: Flag
  score_bag_checked?: number
  card_voucher_list: SettlementCard[]
  other_card_list: SettlementCard[]
  /** The customer came from the partner mini program. */
  is_bind_third: Flag
  /** The ids of lines whose new price the customer has seen, joined by "_". */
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
  /** The chosen shopping bag. If missing, the choice is left to the service. */
  shopping_bag_checked?: Numeric
  /** A single coupon without a tick says that the customer wants none; an empty list, that there are none to choose. */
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
  /** The mobile number of the member who gets the order's points. */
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

/** Lines that have changed or can't be delivered. The customer has to see them before the order can be made. */
export type ChangedLines = Pick<OrderSettlement, 'tips_goods_list' | 'tips_quantity_list' | 'tips_express_list'>

export interface SubmitOrderAnswer extends Partial<ChangedLines> {
  order_id: string
  /** 1: the customer can still add goods to this order. */
  is_add_order?: Numeric
  /** The order was split into several. */
  is_children_order?: Numeric | boolean
  order_list_tab?: OrderListTab
  /** The amount that is left to be paid online. */
  real_amount?: Numeric
}

/** The page itself tells the customer of failures, because some need a question instead of a toast. */
const OWN_WORDS = { showError: false, tellLoginLost: true }

export const recomputeSettlement = async (body: RecomputeRequest) => readSettlement(await requestClient.post<OrderSettlement | null>('apiv1/cart/chgaddress', body, OWN_WORDS))

export const submitOrder = (body: SubmitOrderRequest) => requestClient.write<SubmitOrderAnswer>('apiv1/order/add', body, OWN_WORDS)
