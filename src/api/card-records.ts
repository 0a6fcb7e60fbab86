import type { Numeric } from '@/utils/numeric'

/** A card with money on it, which was bought or came as a free gift. */
export interface StoredValueCard {
  /** The id that every request uses for the card. */
  bind_id: string
  type: Numeric
  /** Why it can't be used; empty while it can. */
  error: string
  /** -11: the card was handed back for a refund. */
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

/** A card from another company, such as an employer. The app lists these apart from the chain's own cards. */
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
  /** The number in the card's barcode. If it is empty, no barcode is shown. */
  qrcode: string
  card_no: string
  balance: Numeric
  /** Plain text or HTML. */
  remark: string
}

/** A payment with a card, or money that was added to it. */
export interface CardFlowRecord {
  store_name: string
  /** Unix seconds. */
  tran_time: Numeric
  /** Negative if the money was spent. */
  real_amount: Numeric
  balance: Numeric
}

export type BalanceFlowRecord = CardFlowRecord

export interface CardFlowPage {
  list: CardFlowRecord[]
  /** The number of records on all pages. */
  total: Numeric
}

/** A part of the member's balance, which the app shows as a card. */
export interface BalanceCard extends Omit<CardDetail, 'remark'> {
  bind_id: string
  title: string
  card_back_image: string
}

export interface BalanceSummary {
  /** The amount that is expected to be added. */
  estimate_amount?: Numeric
  use_money?: Numeric
}
