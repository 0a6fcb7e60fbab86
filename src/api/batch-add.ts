import type { DeliveryType } from '@/constants/delivery'
import type { CartType } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

/** One of many goods that go into the cart together. */
export interface BatchAddItem {
  goods_id: string
  h6_uuid?: Numeric
  quantity: number
  property_value_id_list?: (number | string)[]
  type: CartType
}

/** A goods that was not added, and why. */
export interface BatchAddFailure {
  goods_id: string
  name?: string
  pic_url?: string
  retail_price?: Numeric
  /** How many pieces the store lacks. Empty or 0 if the purchase limit is the reason. */
  less_quantity?: Numeric
  /** Pieces in the cart now. */
  cart_quantity?: Numeric
  max_buy_number?: Numeric
}

interface BatchAddAnswer {
  less_quantity_info?: BatchAddFailure[] | null
  max_buy_number_info?: BatchAddFailure[] | null
}

export function batchAddCartGoods(body: { store_id: string, delivery_type: DeliveryType, goods_quantity_list: BatchAddItem[] }) {
  return requestClient.post<BatchAddAnswer | null>('api/cart/batchaddgoods', body)
}
