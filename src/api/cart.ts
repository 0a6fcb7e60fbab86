import type { DeliveryType } from '@/constants/delivery'
import type { BusinessType, CartType } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

interface CartGoodsNumBody {
  store_id: string
  delivery_type: DeliveryType
  cart_type: string
}

/** Further fields for adding a goods to the cart or taking it out. They replace the goods' fields of the same name. */
export interface CartFields {
  quantity?: number
  property_value_id_list?: (number | string)[]
  delivery_date?: string
  delivery_period?: string
  scene?: string
  trace_id?: string
  ad_source?: string
  store_id?: number | string
  bill_id?: Numeric
  type?: CartType
  /** The taste test that the piece is for. Empty: an ordinary piece. */
  try_activity_id?: string
  city?: string
}

interface GoodsBody extends CartFields {
  goods_id: string
  h6_uuid: Numeric
  business_type?: BusinessType
  delivery_type: DeliveryType
}

interface AddGoodsBody extends GoodsBody {
  goods_tag_id?: string
  goods_rank_id: string
}

interface DecreaseGoodsBody extends GoodsBody {
  taste_fresh_bill_id?: string | null
  try_activity_id: string
}

export interface AddGoodsAnswer {
  taste_fresh_msg?: string
  /** Pieces of the goods that are in the cart at the taste-fresh price. */
  taste_fresh_num?: Numeric
}

export function getCartGoodsNum(body: CartGoodsNumBody) {
  return requestClient.post<{ cart: { num: number } }>('api/cart/goodsnum', body, { showError: false })
}

export function addCartGoods(body: AddGoodsBody, showError: boolean) {
  return requestClient.post<AddGoodsAnswer | null>('api/cart/addgoods', body, { showError, tellNoAnswer: true })
}

export const decreaseCartGoods = (body: DecreaseGoodsBody) => requestClient.post('api/cart/decrease', body)
