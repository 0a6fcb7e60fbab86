import type { QueryFunctionContext } from '@tanstack/vue-query'
import type { HomeStore } from '@/api/home'
import { useQuery } from '@tanstack/vue-query'
import { computed, watch } from 'vue'
import { getRecommendations } from '@/api/recommendations'
import { useDeliveryStore } from '@/store/modules/delivery'
import { queryClient, tellOnce } from '@/utils/query-client'
import { HomeQuestion } from '../../hooks/home-questions'

export interface RecommendationsSettings {
  topicId: string
  topicCategoryId: string
  isPageShow?: boolean
  /** The store from the home data. */
  store?: Pick<HomeStore, 'store_id' | 'company_id'> | null
  /** The tab is the selected one. */
  show?: boolean
  /** The new home data has not arrived yet: `store` and the tab come from an earlier answer. */
  isPlaceholderData?: boolean
}

const FRESH_TIME = 15 * 60_000

/** Loads what the store recommends under a tab, and again when the customer comes back to it after `FRESH_TIME`. */
export function useRecommendations(settings: RecommendationsSettings) {
  const delivery = useDeliveryStore()

  const isKnown = computed(() => Boolean(settings.store?.store_id) && typeof delivery.deliveryType === 'number' && !settings.isPlaceholderData)

  const { data, dataUpdatedAt, isError, refetch } = useQuery(computed(() => {
    const { topicId, topicCategoryId, store } = settings
    const { deliveryType } = delivery
    const storeId = store?.store_id ?? ''
    const companyId = store?.company_id
    return {
      queryKey: [HomeQuestion.RECOMMENDATIONS, { topicCategoryId: String(topicCategoryId), topicId: String(topicId), storeId, companyId, deliveryType }],
      queryFn: (context: QueryFunctionContext) => getRecommendations({
        store_id: storeId,
        delivery_type: deliveryType,
        company_id: companyId,
        topic_category_id: topicCategoryId,
        topic_id: topicId,
      }, tellOnce(context)),
      enabled: isKnown.value,
      staleTime: FRESH_TIME,
      refetchOnWindowFocus: false,
    }
  }), queryClient)

  function load() {
    if (isKnown.value)
      refetch({ cancelRefetch: false })
  }

  watch(() => settings.isPageShow && settings.show, (isSeen) => {
    if (isSeen && dataUpdatedAt.value && Date.now() - dataUpdatedAt.value >= FRESH_TIME)
      load()
  })

  return {
    cards: data,
    hasFailed: computed(() => isError.value && !data.value),
    load,
  }
}
