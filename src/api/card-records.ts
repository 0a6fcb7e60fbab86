import type { Numeric } from '@/utils/numeric'

/** A card of the customer's own money, or one that was given away with something. */
export interface StoredValueCard {
  /** Names the card in every call. */
  bind_id: string
  type: Numeric
  /** Why it can't be used; empty while it can. */
  error: string
  /** -11: handed back. */
  state: number
  card_name: string
  card_no: string
  balance: Numeric
  /** 0: can be used many times. */
  once: number
  /** 3: a gift. */
  promotion_type: Numeric
  card_back_image: string
  desc: string
  expire: string
}

/** A coupon of another shop, kept beside the cards. */
export interface OtherCard {
  bind_id: string
  card_no: string
  card_name: string
  card_back_image: string
  /** Unix seconds. */
  start_time: Numeric
  end_time: Numeric
  balance_left?: Numeric
  error: string
  channel_list: string[]
  /** HTML. */
  desc: string
}

export interface CardDetail {
  details_image: string
  once: number
  desc: string
  expire: string
  card_describe: string
  /** The number behind its barcode. */
  qrcode: string
  card_no: string
  balance: Numeric
  /** Plain text or HTML. */
  remark: string
}

/** One payment with a card, or into it. */
export interface CardFlowRecord {
  store_name: string
  /** Unix seconds. */
  tran_time: Numeric
  /** What went out is negative. */
  real_amount: Numeric
  balance: Numeric
}

export type BalanceFlowRecord = CardFlowRecord

export interface CardFlowPage {
  list: CardFlowRecord[]
  /** Over all pages. */
  total: Numeric
}

/** A part of the member's balance, which looks like a card. */
export interface BalanceCard extends Omit<CardDetail, 'remark'> {
  bind_id: string
  title: string
  card_back_image: string
}

export interface BalanceSummary {
  /** Expected to come in. */
  estimate_amount?: Numeric
  use_money?: Numeric
}
