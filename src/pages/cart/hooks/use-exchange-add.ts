import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { CartType } from '@/constants/goods'
import { useHandleGoods } from '@/hooks/goods/use-handle-goods'
import { useCartHandler } from '@/store/modules/cart-handler'
import { refusalOf } from '@/utils/request/failure'

/** The `errno` if the offer's limits have changed meanwhile. */
const LIMITS_CHANGED = '231205'

/** Adds goods to the cart at the exchange price for which the order as a whole qualifies. */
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
