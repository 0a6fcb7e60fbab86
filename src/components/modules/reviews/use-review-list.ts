import type { EvaluationListPage, EvaluationQuery, EvaluationRecord } from '@/api/evaluation'
import type { CallOptions } from '@/utils/request/request'
import { computed, ref } from 'vue'
import { EvaluationFilter, EvaluationListType } from '@/api/evaluation'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useAddressStore } from '@/store/modules/address'
import { toNumber } from '@/utils/numeric'

export interface ReviewListSettings {
  /** Unset when it is not known whose reviews these are: then only a customer who pulls the list down asks for them, in vain. */
  enabled: boolean
  getKey: (query: Pick<EvaluationQuery, 'order' | 'start_time' | 'city'>) => unknown[]
  fetchFn: (query: EvaluationQuery, options: CallOptions) => Promise<EvaluationListPage>
}

/** The reviews of a store or a goods by tab; those without words follow when the customer asks for them. */
export function useReviewList(settings: ReviewListSettings) {
  const address = useAddressStore()
  const filter = ref(EvaluationFilter.ALL)
  const startTime = ref(Date.now())
  const listType = ref(EvaluationListType.WithWords)
  const view = computed(() => ({ order: filter.value, start_time: startTime.value, city: address.deliveryAddress.city }))

  const list = usePagedList<EvaluationRecord, Omit<EvaluationListPage, 'evaluation_list'>>({
    queryKey: () => settings.getKey(view.value),
    fetchPage: async (page, count, options) => {
      const { evaluation_list, ...more } = await settings.fetchFn({ ...view.value, by_time: 0, count, page, type: listType.value }, options)
      return { ...more, list: evaluation_list }
    },
    getNextPage: (pages, lastPage) => {
      const { total_page, empty_total_page } = pages[pages.length - 1]
      const total = toNumber(total_page) + (listType.value === EvaluationListType.All ? toNumber(empty_total_page) : 0)
      return lastPage < total ? lastPage + 1 : undefined
    },
    autoFetch: () => settings.enabled,
    keepsRows: true,
    pageSize: 20,
  })

  /** Those that were last told: a tab that fails to load has none. */
  const counts = computed<Partial<Record<EvaluationFilter, number>>>((last) => {
    const [first] = list.pages.value
    return first ? { [EvaluationFilter.ALL]: toNumber(first.all_count), [EvaluationFilter.IMAGE]: toNumber(first.pic_count) } : last ?? {}
  })
  /** Offers the reviews without words. */
  const notice = computed(() => list.pages.value.at(-1)?.empty_evaluation_notice)

  function openTab(tab: EvaluationFilter) {
    startTime.value = Date.now()
    filter.value = tab
    listType.value = EvaluationListType.WithWords
  }

  /** Goes on, or tries again what failed. */
  function loadMore() {
    const { isError, hasNextPage } = list.pageParams.value
    if (!isError)
      return list.reachEnd()
    return hasNextPage ? list.fetchNextPage() : list.refetch()
  }

  function loadWithoutWords() {
    listType.value = EvaluationListType.All
    return loadMore()
  }

  function refresh() {
    listType.value = EvaluationListType.WithWords
    return list.refresh()
  }

  return { ...list, filter, startTime, counts, notice, openTab, loadMore, loadWithoutWords, refresh }
}
