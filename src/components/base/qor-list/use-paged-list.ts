import { useInfiniteQuery } from '@tanstack/vue-query'
import { computed, onUnmounted, ref, watch } from 'vue'

export interface PagedListSettings<Row> {
  queryKey: unknown[]
  fetchFn: (page: number, pageSize: number) => Promise<Row[]>
  enabled: boolean
  autoFetch: boolean
  pageSize: number
  initialPage: number
  staleTime: number
  gcTime: number
  getNextPageParam?: (lastRows: Row[], allRows: Row[][], lastPage: number) => number | undefined | null
}

/** A list that arrives page by page and lives in the query cache. */
export function usePagedList<Row>(settings: PagedListSettings<Row>) {
  const isActive = computed(() => settings.enabled && settings.autoFetch)

  const query = useInfiniteQuery({
    queryKey: computed(() => settings.queryKey),
    queryFn: async ({ pageParam }) => ({ list: await settings.fetchFn(pageParam, settings.pageSize) }),
    initialPageParam: settings.initialPage,
    getNextPageParam: ({ list }, pages, lastPage) => {
      if (settings.getNextPageParam)
        return settings.getNextPageParam(list, pages.map(page => page.list), lastPage)
      return list.length < settings.pageSize ? undefined : lastPage + 1
    },
    enabled: isActive,
    staleTime: computed(() => settings.staleTime),
    gcTime: computed(() => settings.gcTime),
    shallow: true,
  })
  const { data, isPending, isFetching, isFetchingNextPage, isPaused, hasNextPage, isError } = query

  const pages = computed(() => data.value?.pages ?? [])
  const listData = computed(() => pages.value.flatMap(({ list }) => list))
  const pageParams = computed(() => ({
    isPending: isPending.value,
    isFetchingNextPage: isFetchingNextPage.value,
    hasNextPage: hasNextPage.value,
    isError: isError.value,
    total: listData.value.length,
    pageSize: settings.pageSize,
  }))

  // A reload under way keeps the next page waiting: the two would cancel each other.
  const isEndWaiting = ref(false)

  function reachEnd() {
    if (!isActive.value || !hasNextPage.value || isFetchingNextPage.value || isPending.value)
      return
    isEndWaiting.value = isFetching.value
    if (!isFetching.value)
      query.fetchNextPage({ cancelRefetch: false })
  }

  watch(isFetching, (isBusy) => {
    if (!isBusy && isEndWaiting.value)
      reachEnd()
  })

  const isReloading = ref(false)
  // Without a network the reload waits for one, unseen.
  const isRefreshing = computed(() => isReloading.value && !isPaused.value)

  async function refresh() {
    isReloading.value = true
    await query.refetch()
    isReloading.value = false
  }

  /** The last line waits until new rows are laid out above it. */
  const showsFooter = ref(false)
  let footerTimer: ReturnType<typeof setTimeout> | undefined
  watch(() => pages.value[0], () => {
    showsFooter.value = false
    clearTimeout(footerTimer)
    footerTimer = setTimeout(() => showsFooter.value = true)
  }, { immediate: true })
  onUnmounted(() => clearTimeout(footerTimer))

  return {
    pages,
    listData,
    pageParams,
    isRefreshing,
    showsFooter,
    reachEnd,
    refresh,
    refetch: () => query.refetch(),
    fetchNextPage: () => query.fetchNextPage({ cancelRefetch: false }),
  }
}
