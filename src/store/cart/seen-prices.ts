import type { ChangedGoods } from '@/api/cart-data'

/** Ids of the lines whose new price the customer has been shown, joined by "_". */
const SEEN_PRICES_KEY = 'goodsPriceChangedCartIds'

export const readSeenPrices = (): string => uni.getStorageSync(SEEN_PRICES_KEY) || ''

/** Remembers that the customer has seen these new prices, so that the service doesn't report them again. */
export function rememberSeenPrices(goods: ChangedGoods[]) {
  const ids = [...readSeenPrices().split('_'), ...goods.map(({ cart_id }) => String(cart_id ?? ''))]
  uni.setStorageSync(SEEN_PRICES_KEY, [...new Set(ids.filter(Boolean))].join('_'))
}

export const forgetSeenPrices = () => uni.removeStorageSync(SEEN_PRICES_KEY)
