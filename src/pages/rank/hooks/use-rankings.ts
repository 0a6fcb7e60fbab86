import { useQuery } from '@tanstack/vue-query'
import { computed } from 'vue'
import { getRankings } from '@/api'
import { appConfig } from '@/constants/app'
import { useStoreInfo } from '@/hooks/use-store-info'
import { useStoreQuery } from '@/hooks/use-store-query'
import { useUserStore } from '@/store/modules/user'
import { tellOnce } from '@/utils/query-client'

const DEFAULT_PICTURE = `${appConfig.imageUrl}/imgs/rank/bg_rank_v2`
const DEFAULT_COLOUR = '#EDF2F0'

/** All rankings of the current store. */
export function useRankings() {
  const user = useUserStore()
  const { storeId, companyId, deliveryType } = useStoreInfo()

  const place = computed(() => ({
    companyId: Number(companyId.value),
    storeId: Number(storeId.value),
    deliveryType: deliveryType.value,
  }))

  const query = useQuery({
    queryKey: ['/api/goodsrank/queryRanks', computed(() => ({ ...place.value, isLogin: user.isLogin }))],
    queryFn: context => getRankings({
      company_id: place.value.companyId,
      store_id: place.value.storeId,
      delivery_type: place.value.deliveryType,
    }, tellOnce(context)),
    enabled: () => Boolean(companyId.value && storeId.value),
  })

  const look = computed(() => query.data.value?.mainConfig?.[0])

  return {
    picture: computed(() => look.value?.pic_url || DEFAULT_PICTURE),
    colour: computed(() => look.value?.bg_color || DEFAULT_COLOUR),
    ranks: computed(() => query.data.value?.ranks ?? []),
    ...useStoreQuery(query),
  }
}
