import type { BusinessType } from '@/constants/goods'
import { useQuery } from '@tanstack/vue-query'
import { computed, ref, watch } from 'vue'
import { getCartPromotion } from '@/api/promotions'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { tellOnce } from '@/utils/query-client'

/** The goods that are cheaper together, by the id of their promotion; without one those that were last asked for. */
export function usePromotionGoods(getItemId: () => string, getBusinessType: () => BusinessType | undefined) {
  const { storeId, deliveryType } = useStoreInfo()
  const id = ref('')
  watch(getItemId, next => id.value = next || id.value, { immediate: true })
  const businessType = computed(getBusinessType)

  const { data, isLoading, isError, refetch } = useQuery({
    queryKey: ['/api/cart/promotion', { storeId, id, deliveryType, businessType }],
    queryFn: context => getCartPromotion({
      store_id: storeId.value,
      item_id: id.value,
      delivery_type: deliveryType.value,
      business_type: businessType.value,
    }, tellOnce(context)),
    enabled: () => Boolean(storeId.value && getItemId() && businessType.value),
  })

  return { promotion: data, isLoading, isError, refetch }
}
