import { storeToRefs } from 'pinia'
import { shallowRef, watch } from 'vue'
import { useCartHandler } from '@/store/modules/cart-handler'

/**
 * The ids of the goods on which recommendations are based. They stay the same while the cart is edited, so that the
 * list does not load again.
 */
export function useRecommendIds() {
  const { cartData } = storeToRefs(useCartHandler())
  const recommendGoodsIds = shallowRef<string[]>([])

  watch(() => cartData.value?.hour?.bill, (bills = [], former = []) => {
    if (bills.length && former.length)
      return
    recommendGoodsIds.value = bills.flatMap(({ list }) => list).map(({ goods_id }) => goods_id).filter(Boolean)
  }, { immediate: true })

  return { recommendGoodsIds }
}
