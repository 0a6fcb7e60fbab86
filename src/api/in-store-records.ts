import type { OrderDetail } from './order-records'
import type { Numeric } from '@/utils/numeric'

/** A purchase at a store's till. */
export interface InStoreOrder extends Omit<OrderDetail, 'goods_list' | 'store' | 'user'> {
  store?: { store_id: Numeric, name: string, address: string, mobile?: string, longitude: Numeric, latitude: Numeric } | null
  goods_list?: InStoreGoodsLine[] | null
  total_amount?: Numeric
  total_discount_amount?: Numeric
  new_pay_list?: PayListInfo | null
  terminal_id?: string
  /** The till's number of the purchase. */
  pay_code?: string
  user?: { cardnum?: string } | null
  /** The points account; empty: the buyer was not recognised. */
  account_id?: string
  /** null: not known. */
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
  /** Pieces, or kilograms. */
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
  /** 1: several stored-value cards paid. */
  is_more?: Numeric
}

export interface PayListEntry {
  /** As shown. */
  pay_type: string
  money: Numeric
  /** What is left on the card that paid. */
  card_money?: Numeric
}
