import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

/** Whether a gift of a promotion is taken. */
export enum GiftChoice {
  NO = 0,
  YES = 1,
  /** As many as may be taken are taken. */
  CLOSED = 2,
}

export interface Gift extends GoodsItem {
  is_selected: GiftChoice
  /** Pieces that the customer gets, and those that the promotion gives. */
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
