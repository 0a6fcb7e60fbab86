import { onShow } from '@dcloudio/uni-app'
import { useCartStore } from '@/store/modules/cart'

/** Updates the number on the cart's tab each time the calling page shows. Works only in tab pages. */
export function useCartBadge() {
  const cart = useCartStore()
  onShow(() => {
    cart.updateTabBarBadge()
    cart.fetchMissingCartNum()
  })
}
