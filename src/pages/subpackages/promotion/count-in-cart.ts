import type { ExchangeOffer } from '@/api/cart-data'

/** Some promotions tell only under a name of their own how many pieces are in the cart. */
export function countInCart<Goods extends ExchangeOffer>(goodsList?: Goods[] | null) {
  return (goodsList ?? []).map(goods => goods.cart_num == null ? { ...goods, cart_num: goods.cart_quantity } : goods)
}
