import { useQuery } from '@tanstack/vue-query'
import { computed } from 'vue'
import { getRecommendGoods } from '@/api'
import { BusinessType } from '@/constants/goods'
import { useStoreInfo } from '@/hooks/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { tellOnce } from '@/utils/query-client'

const MOST_GOODS = 50

/** What the store can still put into a bag that it packs. */
export function useAppendGoods() {
  const user = useUserStore()
  const { storeId, deliveryType } = useStoreInfo()
  const isEnabled = computed(() => user.isLogin && Boolean(storeId.value))

  const { data, refetch } = useQuery({
    queryKey: ['/api/store/getrecommendgoods', { storeId, deliveryType, appendOrder: true, isLogin: computed(() => user.isLogin) }],
    queryFn: context => getRecommendGoods({
      store_id: storeId.value,
      delivery_type: deliveryType.value,
      recommend_type: 'like',
      recommend_num: MOST_GOODS,
    }, tellOnce(context)),
    enabled: isEnabled,
  })

  const goodsList = computed(() => isEnabled.value && Array.isArray(data.value)
    ? data.value.filter(({ business_type }) => business_type === BusinessType.INSTANT_DELIVERY)
    : [])
  return { goodsList, refetch }
}
