import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { invalidateTabbarPageGoodsCache, updateGoodsInfoInCache } from '@/utils/goods-cache'
import { numberOr, toNumber } from '@/utils/numeric'
import { otherStore, useHandleGoods } from './use-handle-goods'

/** Adds goods of a list to the cart or takes pieces out, and keeps their count the same on all pages. */
export function useCartGoods() {
  const { addToCart, reduceFromCart } = useHandleGoods()

  /**
   * Returns the new count, or nothing if an earlier add or reduce of the goods is still running, or if the customer,
   * the store or the delivery type has changed meanwhile.
   */
  async function handleAddToCart(goods: GoodsItem, fields: CartFields = {}): Promise<number | undefined> {
    const { goods_id, business_type, cart_num } = goods
    let count: number | undefined
    await addToCart(goods, fields, (answer) => {
      count = toNumber(cart_num) + numberOr(1, fields.quantity)
      const { delivery_date: date, delivery_period: period = '' } = fields
      const tasteFreshCount = answer?.taste_fresh_num
      updateGoodsInfoInCache(goods_id, business_type, {
        cart_num: count,
        select_delivery_at: date ? { date, period } : undefined,
        ...(tasteFreshCount != null && { taste_fresh_num: toNumber(tasteFreshCount) }),
      }, otherStore(fields.store_id))
    })
    return count
  }

  /** Takes one piece out of the cart. Returns the same as `handleAddToCart`. */
  async function handleReduceFromCart(goods: GoodsItem, fields: CartFields = {}): Promise<number | undefined> {
    const { goods_id, business_type, cart_num, taste_fresh_num } = goods
    let count: number | undefined
    await reduceFromCart(goods, fields, () => {
      count = Math.max(toNumber(cart_num) - 1, 0)
      updateGoodsInfoInCache(goods_id, business_type, {
        cart_num: count,
        taste_fresh_num: Math.max(toNumber(taste_fresh_num) - 1, 0),
      }, otherStore(fields.store_id))
    })
    return count
  }

  return { handleAddToCart, handleReduceFromCart, updateGoodsInfoInCache, invalidateTabbarPageGoodsCache }
}
