import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { CartType } from '@/constants/goods'
import { useHandleGoods } from '@/hooks/goods/use-handle-goods'
import { useCartHandler } from '@/store/modules/cart-handler'
import { refusalOf } from '@/utils/request/failure'

/** `errno` of an add: the offer's limits are others by now. */
const LIMITS_CHANGED = '231205'

/** Takes a goods at the exchange price that the whole order has earned. */
export function useExchangeAdd() {
  const handler = useCartHandler()
  const { addToCart } = useHandleGoods()

  return function addExchange(goods: GoodsItem, fields: CartFields = {}) {
    const promotion = { bill_id: handler.cartData?.hour?.full_court?.bill_id, type: CartType.EXCHANGE }
    return addToCart(goods, { ...promotion, ...fields }, undefined, (failure) => {
      if (refusalOf(failure).errno === LIMITS_CHANGED)
        handler.refresh()
    })
  }
}
