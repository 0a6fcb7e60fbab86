import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** `is_add_order` of a tier: whether the customer can buy its goods. */
export enum TasteFreshOrderState {
  Locked = 0,
  Available = 1,
  Purchased = 2,
}

export type TasteFreshGoods = GoodsItem & {
  /** What the offer takes off the price, in yuan. */
  discount_amount?: Numeric
  /** The customer has already bought the goods at the lower price. */
  is_buy?: Numeric
}

/** Goods that are cheaper with one of the customer's orders: the first tier with the first order, and so on. */
export interface TasteFreshTier {
  name: string
  /** The background behind the name. The name itself has the `theme_color`. */
  name_color?: string
  theme_color?: string
  subtitle_color?: string
  lock_subtitle?: string
  /** Says how to unlock the tier, and is shown while it is locked. Afterwards, `lock_subtitle` is shown. */
  unlock_subtitle?: string
  is_add_order?: TasteFreshOrderState
  list: TasteFreshGoods[]
}

interface TasteFreshBill {
  theme_color?: string
  taste_fresh_banner?: string
  taste_fresh_name?: string
}

/** `updateGoodsInfoInCache` writes the cart's counts into this cached answer, and relies on its shape. */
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
  /** How many offers the customer has not used yet. */
  times: number
  /** The id of the taste-fresh activity. */
  bill_id: string
}

/** The customer is not waiting for this, so the app doesn't tell them if no answer comes. */
export function getTasteFreshTimes(body: { store_id: string, delivery_type: DeliveryType }) {
  return requestClient.post<TasteFreshTimes>('api/tastefresh/times', body, { tellNoAnswer: false })
}
