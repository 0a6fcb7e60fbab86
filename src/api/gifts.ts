import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

/** Whether a gift of a promotion is taken. */
export enum GiftChoice {
  NO = 0,
  YES = 1,
  /** Can't be taken, because the customer has already taken as many gifts as they may. */
  CLOSED = 2,
}

export interface Gift extends GoodsItem {
  is_selected: GiftChoice
  /** How many pieces the customer gets, and how many the promotion gives if enough are left. */
  cart_quantity?: number
  bill_free_quantity?: number
  limit_tips?: string
}

export interface GiftGroup {
  name: string
  list: Gift[]
}

interface PromotionRef {
  store_id: string
  delivery_type: DeliveryType
  bill_key: string
  bill_id: string
}

/** The gifts of a promotion, and how many different ones may be taken. */
export function getGifts(promotion: PromotionRef) {
  return requestClient.post<{ list: Gift[], bill?: { free_sale_goods?: Numeric } | null }>('api/freesale/freegoods', promotion)
}

export function chooseGifts(body: PromotionRef & { list: Gift[] }) {
  return requestClient.post('api/freesale/selection', body)
}
