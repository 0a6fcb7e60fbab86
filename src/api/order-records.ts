import type { FeePart } from './cart-data'
import type { DeliveryType } from '@/constants/delivery'
import type { BookDeliveryType, BusinessType, CartType } from '@/constants/goods'
import type { ElectronicCardGoodsType, OrderKind, OrderStatus } from '@/constants/order'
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
  /** 0: nothing of the catalogue. */
  goods_id: Numeric
  name: string
  pic_url: string
  cart_type?: CartType
  business_type?: BusinessType
  /** The points shop's item. */
  bill_id?: Numeric
  source_type?: Numeric
  batch_name?: string
  specs_name?: string
  property_list?: { name: string, cost?: Numeric }[] | null
  quantity: Numeric
  retail_price?: Numeric
  real_amount?: Numeric
  total_score_num?: Numeric
  /** Ready to read, stands in for the amount paid. */
  is_integral?: string
  /** Price in points, of coupon packs. */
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
  /** Grams, and the price that weighing gave. */
  pass_weight?: Numeric
  pass_amount?: Numeric
  /** An `ElectronicCardGoodsType`, of gift-card orders. */
  type?: Numeric
}

/** A goods that can be given back. */
export interface RefundLine extends OrderGoodsLine {
  surplus_refund_quantity: Numeric
  surplus_refund_amount: Numeric
  /** Of one piece. */
  refund_retail_price: Numeric
  expires_promotion_type_title?: string
}

/** A part of an order that is delivered or collected by itself. */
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

/** What decides the actions that an order offers; flags come as number or text. */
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
  /** Unix seconds; the time to pay counts from here. */
  created_time_sort: Numeric
  store?: { name: string, mobile?: string, store_id: Numeric } | null
  delivery_type_name?: string
  order_delivery_type?: DeliveryType
  delivery_at_name?: string
  goods_list?: OrderGoodsLine[] | null
  goods_count?: Numeric
  children_order?: ChildOrderGroups | null
  /** Shared by an order and the one that was appended to it; 0: none. */
  parent_order_id?: Numeric
  /** Asks which orders a cancel takes along. */
  add_order_id?: Numeric
  /** 1: goods can still be appended, 2: an append is under way. */
  add_order_data?: { is_add_order?: Numeric } | null
  real_amount?: Numeric
  real_score?: Numeric
  /** 1: paid together with others, `wxpay_amount` in all. */
  is_merge_pay?: Numeric
  wxpay_amount?: Numeric
  is_hide_button?: Numeric
  pay_code?: string
  mobile?: string
}

export interface CardOrderListItem {
  order_id: string
  /** Unix seconds, perhaps with blanks or none at all. */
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

/** Cards of an order, or of one that is about to be made. */
export interface ElectronicCardOrderLine {
  goods_id: Numeric
  name: string
  pic_url: string
  specs_name?: string
  retail_price?: Numeric
  quantity?: Numeric
  /** Pieces, of a gift in the checkout. */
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
  /** How it is paid, ready to read. */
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
  /** The label. */
  tip: string
  amount?: Numeric
  /** Points, where they paid. */
  num?: Numeric
  delivery_plan_id?: string
  tip_free?: string
}

export interface OrderDetail extends OrderActions {
  order_id: Numeric
  /** The number that the customer reads and copies. */
  code: string
  type?: OrderKind
  order_type?: Numeric
  status: OrderStatusInfo
  delivery_type?: Numeric
  /** Decides whether the order looks like a delivery or a pickup. */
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
  /** Paid together with this one. */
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
  /** What costs nothing; split off by the app. */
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
  /** What can be given back, with what was given back before. */
  refund_list?: RefundLine[]
  /** Something was given back. */
  is_refund?: Numeric
  refund_score_num?: Numeric
  /** "10": the store still owes a difference in price. */
  return_price_status?: Numeric
  status_complete?: Numeric
  express_number?: unknown
}

export interface RiderInfo {
  /** Metres to the next stop; none while the rider's position is not known. */
  distance?: Numeric
  /** "40" on the way to the store, "50" to the customer. */
  status?: string
  /** The same phase, under the name that the service once gave it. */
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
  /** Its number at the carrier. */
  express_no: string
  /** Where it was, ready to read. */
  detail: { time: string, content: string }[]
}

/** What happened to an order, the newest first; ready to read. */
export interface OrderLogEntry {
  created_time: string
  log_content: string
}
