import type { PagedList } from './use-paged-list'
import { computed } from 'vue'
import { LOAD_FAILED } from '@/constants/common'

interface Words {
  loadingMoreText: string
  errorText: string
  noMoreText: string
}

export const LAST_LINE: Words = { loadingMoreText: '加载中...', errorText: LOAD_FAILED, noMoreText: '没有更多了' }

/** The line below the rows of a paged list: what it says, and what a tap on it does. */
export function useLastLine<Row>({ pageParams, refetch, fetchNextPage }: Pick<PagedList<Row>, 'pageParams' | 'refetch' | 'fetchNextPage'>, words = LAST_LINE) {
  const lastLine = computed(() => {
    const { isFetchingNextPage, isError, hasNextPage } = pageParams.value
    if (isFetchingNextPage)
      return words.loadingMoreText
    if (isError)
      return words.errorText
    return hasNextPage ? '' : words.noMoreText
  })

  function tapLastLine() {
    if (pageParams.value.isError)
      return pageParams.value.hasNextPage ? fetchNextPage() : refetch()
  }

  return { lastLine, tapLastLine }
}
