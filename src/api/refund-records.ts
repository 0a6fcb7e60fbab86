import type { OrderGoodsLine, OrderListItem, OrderStatusInfo } from './order-records'
import type { OrderKind } from '@/constants/order'
import type { Numeric } from '@/utils/numeric'

/** The tabs of the after-sales list: orders for a new refund request, requests under way, finished requests. */
export type RefundTab = 'refund_wait' | 'refund_ing' | 'refund_end'

/** A row of the tab "refund_wait". */
export interface RefundableOrder extends OrderListItem {
  /** Why the customer can't request a refund. */
  status_refund_msg?: string
  refund_list?: OrderGoodsLine[] | null
}

/** One request for a refund, with the order that it belongs to. */
export interface RefundInfo {
  order_id: Numeric
  order_type: Numeric
  type: OrderKind
  /** The order's number. */
  code?: string
  store?: { name: string, mobile?: string } | null
  delivery_type_name?: string
  /** `tip`: the customer's reason for a request that is under way. */
  status: OrderStatusInfo | null
  refund_list?: OrderGoodsLine[]
  refund?: RefundSummary | null
  refund_id?: Numeric
  /** The request's number. */
  refund_code?: string
  status_name?: string
  /** Photos and videos. */
  attachment_list?: string[]
}

export interface RefundSummary {
  refund_id: Numeric
  order_id: Numeric
  /** 10: the store has not answered yet; above 10, it has. 20: agreed, 40: the money is paid back, 50: refused. */
  status: Numeric
  reason?: string
  refund_desc?: string
  refund_amount_total?: Numeric
  refund_score_num?: Numeric
  /** The store has already paid back a difference in price. */
  is_refund_diff?: Numeric | boolean
  store_memo?: string
  /** Unix seconds. */
  created_time?: Numeric
}

/** `data` begins with the wanted refund request, followed by the other requests for the same order. */
export interface RefundInfoAnswer {
  data: RefundInfo[]
  store?: { mobile?: string } | null
}

export interface RefundAddBody {
  order_id: Numeric
  store_id: Numeric
  /** 0: the whole order at once. 1: a part of it, or everything that an earlier refund has left. */
  type: 0 | 1
  goods: { bill_id: Numeric, goods_id: Numeric, quantity: number }[]
  reason_id: number
  order_type: number
  refund_desc: string
  refund_attachment?: string[]
}
