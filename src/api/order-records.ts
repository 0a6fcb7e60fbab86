import type { FeePart } from './cart-data'
import type { DeliveryType } from '@/constants/delivery'
import type { BookDeliveryType, BusinessType, CartType } from '@/constants/goods'
import type { ElectronicCardGoodsType, OrderKind, OrderStatus, OrderType } from '@/constants/order'
import type { Numeric } from '@/utils/numeric'

export interface OrderStatusInfo {
  code: Numeric
  /** As the customer reads it. */
  name: string
  /** Unix seconds. */
  created_time?: Numeric
  tip?: string
  /** When the order came into this state, in Unix seconds. */
  time?: Numeric
  content?: { reason?: string } | null
}

/** One goods of an order, of a part of it or of a refund. */
export interface OrderGoodsLine {
  /** 0 if the goods is not in the catalogue. */
  goods_id: Numeric
  name: string
  pic_url: string
  cart_type?: CartType
  business_type?: BusinessType
  /** The item in the points shop, if the goods was bought with points. */
  bill_id?: Numeric
  source_type?: Numeric
  batch_name?: string
  specs_name?: string
  property_list?: { name: string, cost?: Numeric }[] | null
  quantity: Numeric
  retail_price?: Numeric
  real_amount?: Numeric
  total_score_num?: Numeric
  /** If set, this text is shown as the amount paid, such as "300积分". */
  is_integral?: string
  /** Only for coupon packs: the price in points. */
  score?: Numeric
  discount_promotion_amount?: Numeric
  discount_amount?: Numeric
  discount_score_amount?: Numeric
  refund_quantity?: Numeric
  refund_amount?: Numeric
  /** Points given back. */
  score_num?: Numeric
  refund_msg?: string
  open_refund_msg?: string
  /** For goods sold by weight: the weight in grams, and the price for it. */
  pass_weight?: Numeric
  pass_amount?: Numeric
  /** Only in orders of gift cards: an `ElectronicCardGoodsType`. */
  type?: Numeric
}

/** A goods of an order, with how much of it can still be given back. */
export interface RefundLine extends OrderGoodsLine {
  surplus_refund_quantity: Numeric
  surplus_refund_amount: Numeric
  /** The refund for one piece. */
  refund_retail_price: Numeric
  expires_promotion_type_title?: string
}

/** A part of an order that is delivered or collected separately. */
export interface ChildOrder {
  order_id?: Numeric
  goods_list: OrderGoodsLine[]
  book_delivery_type?: BookDeliveryType
  book_delivery_type_name?: string
  delivery_at_name?: string
}

export interface ChildOrderGroup {
  order_list: ChildOrder[]
  total_goods_amount?: Numeric
  discount_amount?: Numeric
  card_discount_amount?: Numeric
  total_score_num?: Numeric
  deliver_fee?: Numeric
}

export type ChildOrderGroups = Partial<Record<'delivery' | 'take' | 'nationwide', ChildOrderGroup | null>>

/** Flags that decide which actions an order offers. The services send them as numbers or texts. */
interface OrderActions {
  status_pay?: Numeric
  status_confirm?: Numeric
  pending_evaluation_status?: Numeric
  status_invoice?: Numeric
  status_refund?: Numeric
  status_again?: Numeric
  status_cancel?: Numeric
}

export interface OrderListItem extends OrderActions {
  order_id: Numeric
  order_type: Numeric
  type: OrderKind
  status: OrderStatusInfo
  /** When the order was made, in Unix seconds. The time to pay begins here. */
  created_time_sort: Numeric
  store?: { name: string, mobile?: string, store_id: Numeric } | null
  delivery_type_name?: string
  order_delivery_type?: DeliveryType
  delivery_at_name?: string
  goods_list?: OrderGoodsLine[] | null
  goods_count?: Numeric
  children_order?: ChildOrderGroups | null
  /** The same id in an order and in the one that was appended to it. 0 if nothing was appended. */
  parent_order_id?: Numeric
  /** With this id, the app finds out whether other orders would be cancelled together with this one. */
  add_order_id?: Numeric
  /** 1: more goods can be appended to the order, 2: the customer is doing so now. */
  add_order_data?: { is_add_order?: Numeric } | null
  real_amount?: Numeric
  real_score?: Numeric
  /** 1: the order is paid together with others. `wxpay_amount` is the total of all. */
  is_merge_pay?: Numeric
  wxpay_amount?: Numeric
  is_hide_button?: Numeric
  pay_code?: string
  mobile?: string
}

export interface CardOrderListItem {
  order_id: string
  /** In Unix seconds. May be a text with blanks around the number, or an empty one. */
  created_time?: Numeric
  status: OrderStatusInfo
  goods_list: { goods_id: Numeric, pic_url: string, type?: Numeric }[]
  goods_total_num?: Numeric
  real_amount?: Numeric
  status_cancel?: Numeric
  status_pay?: Numeric
  status_deleted?: Numeric
  status_invoice?: Numeric
  status_card?: Numeric
  status_gift_card?: Numeric
  status_again?: Numeric
}

/** Gift cards of one kind in an order, or in the checkout. */
export interface ElectronicCardOrderLine {
  goods_id: Numeric
  name: string
  pic_url: string
  specs_name?: string
  retail_price?: Numeric
  quantity?: Numeric
  /** The number of pieces, if these cards are a gift in the checkout. */
  free_stock?: Numeric
  type?: ElectronicCardGoodsType | number
}

/** An order of the gift-card shop. */
export interface ElectronicCardOrderDetail {
  order_id: Numeric
  code?: string
  status: { code: OrderStatus, name: string, tip?: string }
  /** Unix seconds. */
  created_time?: Numeric
  goods_list?: ElectronicCardOrderLine[] | null
  goods_total_num?: Numeric
  total_goods_amount?: Numeric
  discount_amount?: Numeric
  real_amount?: Numeric
  /** The payment method, as the customer reads it. */
  currency?: string
  status_pay?: Numeric
  status_cancel?: Numeric
  status_deleted?: Numeric
  status_invoice?: Numeric
  status_card?: Numeric
  is_support_gift?: Numeric
  company_id?: Numeric
  store_id?: Numeric
}

export interface FeeLine {
  name: string
  /** The label that the customer reads. */
  tip: string
  amount?: Numeric
  /** The points that were used, if the customer paid with points. */
  num?: Numeric
  delivery_plan_id?: string
  tip_free?: string
}

export interface OrderDetail extends OrderActions {
  order_id: Numeric
  /** The number that the customer reads and copies. */
  code: string
  type?: OrderKind
  order_type?: OrderType
  status: OrderStatusInfo
  delivery_type?: DeliveryType
  /** Decides whether the order is shown as a delivery or a pickup. */
  order_delivery_type?: DeliveryType
  book_delivery_type?: BookDeliveryType
  book_delivery_type_name?: string
  created_time: Numeric
  finished_time?: Numeric
  take_time?: string
  pre_delivery_desc?: string
  pre_delivery_tip?: string
  delivery_timeout_notice?: string
  express_data?: { express_no?: string, express_num?: number, express_info?: { time: string, content: string }[] | null } | null
  status_express?: Numeric
  /** Photos taken at the delivery. */
  pickup_pic?: string[] | null
  deliver_info?: { deliver_mobile?: string } | null
  deliver_info_detail?: {
    deliver_fee?: Numeric
    delivery_plan_id?: Numeric
    tip_free?: string
    detail?: FeePart[] | null
    discount?: FeePart | null
    coupon?: FeePart[] | null
    discount_desc?: string
  } | null
  store?: { store_id: Numeric, name: string, mobile?: string, company_id?: Numeric } | null
  take_store?: { store_name: string, store_address: string } | null
  consignee?: string
  mobile?: string
  take_code?: string
  address?: { address: string, house_number?: string, consignee: string, mobile: string } | null
  user?: { score_member_mobile?: string, mobile?: string } | null
  memo?: string
  /** The other orders that were paid together with this one. */
  pay_code_order_list?: { order_id: Numeric, code: string, order_type: Numeric }[] | null
  goods_list?: OrderGoodsLine[] | null
  /** Pickup vouchers, shown above the goods. */
  hd_goods_list?: OrderGoodsLine[] | null
  hd_amount?: Numeric
  total_goods_amount?: Numeric
  real_amount?: Numeric
  score?: Numeric
  discount_fee_amount?: Numeric
  card_discount_amount?: Numeric
  fee?: FeeLine[] | null
  discount_fee?: FeeLine[] | null
  /** The fees and discounts of 0 yuan. The app makes this list from the others, the service doesn't send it. */
  free_fee?: FeeLine[]
  other_fee?: FeeLine[] | null
  deliver_coupon_fee?: Numeric
  return_amount?: Numeric
  return_amount_wx?: Numeric
  return_amount_card?: Numeric
  refund_deliver_fee?: Numeric
  refund?: { store_memo?: string } | null
  children_order?: ChildOrderGroups | null
  add_order_data?: { is_add_order?: Numeric, deadline?: Numeric } | null
  add_order_id?: Numeric
  status_refund_detail?: Numeric
  /** The goods of the order, each with what was given back and what still can be. */
  refund_list?: RefundLine[]
  /** 1: there already was a refund for this order. */
  is_refund?: Numeric
  refund_score_num?: Numeric
  /** "10": the store still has to pay back a difference in price. */
  return_price_status?: Numeric
  status_complete?: Numeric
  express_number?: unknown
}

export interface RiderInfo {
  /** The rider's distance to the next stop, in metres. Missing or 0 if their position is not known. */
  distance?: Numeric
  /** "40" on the way to the store, "50" to the customer. */
  status?: string
  /** The same as `status`. The service still sends it under this older, misspelt name too. */
  staus?: string
  driver_name?: string | null
  driver_mobile?: string
  store_name?: string
  store_address?: string
  store_mobile?: string
  store_latitude?: Numeric
  store_longitude?: Numeric
  driver_latitude?: Numeric
  driver_longitude?: Numeric
  user_latitude?: Numeric
  user_longitude?: Numeric
}

export interface ExpressParcel {
  /** The parcel's tracking number. */
  express_no: string
  /** Where the parcel was and when, as the customer reads it. */
  detail: { time: string, content: string }[]
}

/** An event in an order's history, as the customer reads it. The service sends the newest first. */
export interface OrderLogEntry {
  created_time: string
  log_content: string
}
