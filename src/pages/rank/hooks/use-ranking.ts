import type { MaybeRefOrGetter } from 'vue'
import { useQuery } from '@tanstack/vue-query'
import { computed, toValue } from 'vue'
import { getRanking } from '@/api'
import { appConfig } from '@/constants/app'
import { useStoreInfo } from '@/hooks/use-store-info'
import { useStoreQuery } from '@/hooks/use-store-query'
import { tellOnce } from '@/utils/query-client'

const DEFAULT_PICTURE = `${appConfig.imageUrl}/imgs/rank/bg_detail.png`
const DEFAULT_COLOUR = '#21613E'

/** One ranking of the current store. */
export function useRanking(id: MaybeRefOrGetter<string>) {
  const { storeId, deliveryType } = useStoreInfo()
  const rankId = computed(() => toValue(id))

  const query = useQuery({
    queryKey: ['/api/goodsrank/detail', { storeId, deliveryType, rankId }],
    queryFn: context => getRanking({ store_id: storeId.value, delivery_type: deliveryType.value, goods_tag_id: rankId.value }, tellOnce(context)),
    enabled: () => Boolean(rankId.value && storeId.value),
  })

  const config = computed(() => query.data.value?.config)

  return {
    title: computed(() => config.value?.page_title || '榜单详情'),
    picture: computed(() => config.value?.page_img || DEFAULT_PICTURE),
    colour: computed(() => config.value?.bg_color || DEFAULT_COLOUR),
    goodsList: computed(() => query.data.value?.list ?? []),
    ...useStoreQuery(query),
  }
}
