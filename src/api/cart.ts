import type { DeliveryType } from '@/constants/delivery'
import { requestClient } from '@/utils/request/request'

interface CartGoodsNumBody {
  store_id: string
  delivery_type: DeliveryType
  cart_type: string
}

export function getCartGoodsNum(body: CartGoodsNumBody) {
  return requestClient.post<{ cart: { num: number } }>('api/cart/goodsnum', body, { showError: false })
}

export const updateCartGoods = <Answer>(body: object) => requestClient.post<Answer>('apiv1/cart/update', body)

export const getCartPromotion = <Answer>(body: object) => requestClient.post<Answer>('api/cart/promotion', body)
