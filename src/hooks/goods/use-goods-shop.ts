import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { ref } from 'vue'
import { whenThere } from '@/utils/when-there'
import { useCartGoods } from './use-cart-goods'

/** What `<GoodsShop>` opens for the page that holds it. */
export interface GoodsShopHandle {
  handleSpecOpen: (goods: GoodsItem) => void
  handleTimeOpen: (goods?: GoodsItem | null) => void
  handleLogin: () => void
  /** Does what only members can, when need be after a login. */
  asMember: (action: () => unknown) => void
  /** Asks the mini program's user again to agree to its terms. */
  openPrivacy: () => void
}

/**
 * All that a page needs to sell the goods it shows. The page holds one `<GoodsShop ref="goodsShop" />`
 * and gives its cards and lists these handlers.
 */
export function useGoodsShop() {
  const goodsShop = ref<GoodsShopHandle>()
  const { handleAddToCart, handleReduceFromCart } = useCartGoods()

  /** A page may draw its shop after the goods: what was tapped before that happens then. */
  const open = (action: (shop: GoodsShopHandle) => void) => whenThere(goodsShop, action)

  /** Gives the new count; nothing when the goods was not added, which the customer was told. */
  const add = (goods: GoodsItem, fields?: CartFields) =>
    handleAddToCart(goods, fields).catch(error => console.error('加购失败', error))

  /** Gives what `add` gives. */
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
