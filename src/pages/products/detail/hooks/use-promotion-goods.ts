import type { BusinessType } from '@/constants/goods'
import { ref, watch } from 'vue'
import { getCartPromotion } from '@/api/promotions'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

/** Loads the goods that are cheaper together, by the id of their promotion. Without an id, the last goods stay. */
export function usePromotionGoods(getItemId: () => string, getBusinessType: () => BusinessType | undefined) {
  const { storeId, deliveryType } = useStoreInfo()
  const id = ref('')
  watch(getItemId, next => id.value = next || id.value, { immediate: true })

  const getBody = () => ({ store_id: storeId.value, item_id: id.value, delivery_type: deliveryType.value, business_type: getBusinessType() })
  return useAnswer({
    queryKey: () => ['/api/cart/promotion', getBody()],
    ask: call => getCartPromotion(getBody(), call),
    enabled: () => Boolean(storeId.value && getItemId() && getBusinessType()),
  })
}
