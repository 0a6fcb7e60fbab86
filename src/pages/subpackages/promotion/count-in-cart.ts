import type { ExchangeOffer } from '@/api/cart-data'

/** Fills in `cart_num`: some promotions send the number of pieces in the cart only as `cart_quantity`. */
export function countInCart<Goods extends ExchangeOffer>(goodsList: Goods[] = []) {
  return goodsList.map(goods => goods.cart_num == null ? { ...goods, cart_num: goods.cart_quantity } : goods)
}
