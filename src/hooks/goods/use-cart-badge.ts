import { onShow } from '@dcloudio/uni-app'
import { useCartStore } from '@/store/modules/cart'

/** For tab pages, which alone can draw it: the number of goods on the cart's tab. */
export function useCartBadge() {
  const cart = useCartStore()
  onShow(() => {
    cart.updateTabBarBadge()
    cart.fetchMissingCartNum()
  })
}
