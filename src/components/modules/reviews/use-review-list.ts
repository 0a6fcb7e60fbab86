import type { EvaluationListPage, EvaluationQuery, EvaluationRecord } from '@/api/evaluation'
import type { CallOptions } from '@/utils/request/request'
import { computed, ref } from 'vue'
import { EvaluationFilter, EvaluationListType } from '@/api/evaluation'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useAddressStore } from '@/store/modules/address'
import { toNumber } from '@/utils/numeric'

export interface ReviewListSettings {
  /** False if the page's link names no goods or store. The list then loads only when pulled down, and that fails. */
  enabled: boolean
  getKey: (query: Pick<EvaluationQuery, 'order' | 'start_time' | 'city'>) => unknown[]
  fetchFn: (query: EvaluationQuery, options: CallOptions) => Promise<EvaluationListPage>
}

/** The reviews of a store or a goods, by tab. Those without a text are loaded only if the customer asks for them. */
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

  /** How many reviews there are, from the last answer: while a tab can't be loaded, it has no numbers of its own. */
  const counts = computed<Partial<Record<EvaluationFilter, number>>>((last) => {
    const [first] = list.pages.value
    return first ? { [EvaluationFilter.ALL]: toNumber(first.all_count), [EvaluationFilter.IMAGE]: toNumber(first.pic_count) } : last ?? {}
  })
  /** The offer to load the reviews without a text too; empty if there are none. */
  const notice = computed(() => list.pages.value.at(-1)?.empty_evaluation_notice)

  function openTab(tab: EvaluationFilter) {
    startTime.value = Date.now()
    filter.value = tab
    listType.value = EvaluationListType.WithWords
  }

  /** Loads the next page, or tries again to load what has failed. */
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
