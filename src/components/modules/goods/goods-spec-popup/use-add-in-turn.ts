import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { useCartGoods } from '@/hooks/use-cart-goods'

/** Adds goods one after the other: a sheet can be used again while what it added last is still on its way. */
export function useAddInTurn() {
  const { handleAddToCart } = useCartGoods()
  let last: Promise<unknown> = Promise.resolve()

  return (goods: GoodsItem, fields: CartFields) => {
    const add = last.then(() => handleAddToCart(goods, fields))
    last = add.catch(() => {})
    return add
  }
}
