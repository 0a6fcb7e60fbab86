import { computed } from 'vue'
import { getRankings } from '@/api/ranking'
import { appConfig } from '@/constants/app'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'

const DEFAULT_PICTURE = `${appConfig.imageUrl}/imgs/rank/bg_rank_v2`
const DEFAULT_COLOUR = '#EDF2F0'

/** All rankings of the current store. */
export function useRankings() {
  const user = useUserStore()
  const { storeId, companyId, deliveryType } = useStoreInfo()

  const { answer, state, retry } = useStoreAnswer({
    queryKey: () => ['/api/goodsrank/queryRanks', { companyId: companyId.value, storeId: storeId.value, deliveryType: deliveryType.value, isLogin: user.isLogin }],
    ask: call => getRankings({
      company_id: Number(companyId.value),
      store_id: Number(storeId.value),
      delivery_type: deliveryType.value,
    }, call),
    enabled: () => Boolean(companyId.value),
  })
  const look = computed(() => answer.value?.mainConfig[0])

  return {
    picture: computed(() => look.value?.pic_url || DEFAULT_PICTURE),
    colour: computed(() => look.value?.bg_color || DEFAULT_COLOUR),
    ranks: computed(() => answer.value?.ranks ?? []),
    state,
    retry,
  }
}
