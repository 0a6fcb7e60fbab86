import type { Ref } from 'vue'
import { computed } from 'vue'
import { getStoreTopEvaluation } from '@/api/evaluation'
import { getStaffPicks, getStoreTastings } from '@/api/store-visit'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

export const REVIEWS = 'store-reviews'

/** Loads the sections below the store's own data on its page. A section without content is left out. */
export function useStoreSections(storeId: Ref<string>, store: Ref<object | undefined>) {
  const { deliveryType } = useStoreInfo()
  const enabled = () => Boolean(storeId.value)

  const { answer: tastings } = useAnswer({
    queryKey: ['/api/storeTaste/index', storeId],
    ask: call => getStoreTastings(storeId.value, call),
    enabled,
  })
  const { answer: staffPicks } = useAnswer({
    queryKey: ['/api/store/storemanagerrecommend', { storeId, deliveryType }],
    ask: call => getStaffPicks({ store_id: storeId.value, delivery_type: deliveryType.value }, call),
    enabled,
  })
  const { answer: reviews } = useAnswer({
    queryKey: ['/api/store/topevaluaiton', storeId],
    ask: call => getStoreTopEvaluation(storeId.value, call),
    enabled,
  })
  const reviewCount = computed(() => reviews.value?.evaluation_info.length ? reviews.value.evaluation_count ?? 0 : 0)

  /** Empty until the store has loaded, because the store's data appears above the sections and would push them down. */
  const sections = computed(() => {
    if (!store.value)
      return []
    const all = [
      { id: 'store-tasting', title: '门店试吃', count: 0, isShown: Boolean(tastings.value?.length) },
      { id: 'staff-pick', title: '店长推荐', count: 0, isShown: Boolean(staffPicks.value?.length) },
      { id: REVIEWS, title: '门店评价', count: reviewCount.value, isShown: reviewCount.value > 0 },
    ]
    return all.filter(({ isShown }) => isShown)
  })

  return { tastings, staffPicks, reviews, reviewCount, sections }
}
