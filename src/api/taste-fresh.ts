import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** `is_add_order` of a step. */
export enum TasteFreshOrderState {
  Locked = 0,
  Available = 1,
  Purchased = 2,
}

export type TasteFreshGoods = GoodsItem & {
  /** Yuan off. */
  discount_amount?: Numeric
  /** The customer has bought it at that price. */
  is_buy?: Numeric
}

/** What the customer may have for less with their first, second or a later order. */
export interface TasteFreshTier {
  name: string
  /** Behind the name; `theme_color` is that of its text. */
  name_color?: string
  theme_color?: string
  subtitle_color?: string
  lock_subtitle?: string
  /** How it is unlocked. */
  unlock_subtitle?: string
  is_add_order?: TasteFreshOrderState
  list: TasteFreshGoods[]
}

interface TasteFreshBill {
  theme_color?: string
  taste_fresh_banner?: string
  taste_fresh_name?: string
}

/** The cart's counts are written into the cached answer, which keeps this shape for that. */
export interface TasteFreshIndex {
  bill?: TasteFreshBill | null
  taste_free: TasteFreshTier[]
  prime_goods_list: GoodsItem[]
}

export async function getTasteFreshIndex(body: { store_id: string, bill_id: string, delivery_type: DeliveryType }, options?: CallOptions): Promise<TasteFreshIndex> {
  const answer = await requestClient.post<Partial<TasteFreshIndex> | null>('api/tastefresh/index', body, options)
  return {
    bill: answer?.bill,
    taste_free: listOf(answer?.taste_free).map(tier => ({ ...withNumbers(tier, 'is_add_order'), list: listOf(tier.list) })),
    prime_goods_list: listOf(answer?.prime_goods_list),
  }
}

export interface TasteFreshTimes {
  /** Offers that the user has not used yet. */
  times: number
  /** The activity. */
  bill_id: string
}

/** A question in passing: no answer is no news. */
export function getTasteFreshTimes(body: { store_id: string, delivery_type: DeliveryType }) {
  return requestClient.post<TasteFreshTimes>('api/tastefresh/times', body, { tellNoAnswer: false })
}
