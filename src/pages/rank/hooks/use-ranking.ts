import { computed } from 'vue'
import { getRanking } from '@/api/ranking'
import { appConfig } from '@/constants/app'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

const DEFAULT_PICTURE = `${appConfig.imageUrl}/imgs/rank/bg_detail.png`
const DEFAULT_COLOUR = '#21613E'

/** One ranking of the current store. */
export function useRanking(getId: () => string) {
  const { storeId, deliveryType } = useStoreInfo()
  const { answer, state, retry } = useStoreAnswer({
    queryKey: () => ['/api/goodsrank/detail', { storeId: storeId.value, deliveryType: deliveryType.value, rankId: getId() }],
    ask: call => getRanking({ store_id: storeId.value, delivery_type: deliveryType.value, goods_tag_id: getId() }, call),
    subject: getId,
  })
  const config = computed(() => answer.value?.config)

  return {
    title: computed(() => config.value?.page_title || '榜单详情'),
    picture: computed(() => config.value?.page_img || DEFAULT_PICTURE),
    colour: computed(() => config.value?.bg_color || DEFAULT_COLOUR),
    goodsList: computed(() => answer.value?.list ?? []),
    state,
    retry,
  }
}
