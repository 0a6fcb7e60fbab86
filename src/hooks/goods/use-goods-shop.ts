import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { ref } from 'vue'
import { whenThere } from '@/utils/when-there'
import { useCartGoods } from './use-cart-goods'

/** What `<GoodsShop>` does for the page that contains it. */
export interface GoodsShopHandle {
  handleSpecOpen: (goods: GoodsItem) => void
  handleTimeOpen: (goods?: GoodsItem | null) => void
  handleLogin: () => void
  /** Runs an action that only members may do. A guest has to log in first. */
  asMember: (action: () => unknown) => void
  /** Asks the customer again to agree to the mini program's terms. */
  openPrivacy: () => void
}

/**
 * All that a page needs to sell the goods it shows. The page has to contain one `<GoodsShop ref="goodsShop" />`, and to
 * connect these handlers with its cards and lists of goods.
 */
export function useGoodsShop() {
  const goodsShop = ref<GoodsShopHandle>()
  const { handleAddToCart, handleReduceFromCart } = useCartGoods()

  /** Waits until `<GoodsShop>` is there, because the page may draw it later than the goods that the customer taps. */
  const open = (action: (shop: GoodsShopHandle) => void) => whenThere(goodsShop, action)

  /** Returns the new count, or nothing if the goods was not added. The customer has already been told of a failure. */
  const add = (goods: GoodsItem, fields?: CartFields) =>
    handleAddToCart(goods, fields).catch(error => console.error('加购失败', error))

  /** Returns the same as `add`. */
  const reduce = (goods: GoodsItem, fields?: CartFields) =>
    handleReduceFromCart(goods, fields).catch(error => console.error('减购失败', error))

  return {
    goodsShop,
    add,
    reduce,
    handleSpecOpen: (goods: GoodsItem) => open(shop => shop.handleSpecOpen(goods)),
    handleTimeOpen: (goods?: GoodsItem | null) => open(shop => shop.handleTimeOpen(goods)),
    handleLogin: () => open(shop => shop.handleLogin()),
    asMember: (action: () => unknown) => open(shop => shop.asMember(action)),
    openPrivacy: () => open(shop => shop.openPrivacy()),
  }
}
