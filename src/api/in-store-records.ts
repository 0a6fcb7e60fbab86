import type { OrderDetail } from './order-records'
import type { Numeric } from '@/utils/numeric'

/** A purchase at a store's till. */
export interface InStoreOrder extends Omit<OrderDetail, 'type' | 'order_type' | 'delivery_type' | 'goods_list' | 'store' | 'user'> {
  store?: { store_id: Numeric, name: string, address: string, mobile?: string, longitude: Numeric, latitude: Numeric } | null
  goods_list?: InStoreGoodsLine[] | null
  total_amount?: Numeric
  total_discount_amount?: Numeric
  new_pay_list?: PayListInfo | null
  terminal_id?: string
  /** The number that the till gave to the purchase. */
  pay_code?: string
  user?: { cardnum?: string } | null
  /** The customer's points account. Empty if the till did not recognise them, so that they got no points. */
  account_id?: string
  /** The customer's points now; `null` if they are not known. */
  current_score?: Numeric | null
  bank_cardname?: string
  pay_tranid?: string
  operator_name?: string
  operator_id?: string
}

export interface InStoreGoodsLine {
  goods_name: string
  goods_id: Numeric
  h6_uuid?: Numeric
  code?: string
  code2?: string
  /** Pieces, or kilograms for goods sold by weight. */
  count: Numeric
  original_price: Numeric
  current_price: Numeric
  real_amt: Numeric
  discount_price?: Numeric
  discount_amount?: Numeric
  refund_count?: Numeric
  pic_url?: string
}

export interface PayListInfo {
  pay_list: PayListEntry[]
  /** 1: the customer paid with several stored-value cards. */
  is_more?: Numeric
}

export interface PayListEntry {
  /** The payment method, as the customer reads it. */
  pay_type: string
  money: Numeric
  /** The balance that is left, if this part was paid with a stored-value card. */
  card_money?: Numeric
}
