import type { PagedList } from './use-paged-list'
import { computed } from 'vue'

interface Words {
  loadingMoreText: string
  errorText: string
  noMoreText: string
}

const WORDS: Words = { loadingMoreText: '加载中...', errorText: '加载失败，点击重试', noMoreText: '没有更多了' }

/** The line below the rows of a paged list: what it says, and what a tap on it does. */
export function useLastLine<Row>({ pageParams, refetch, fetchNextPage }: Pick<PagedList<Row>, 'pageParams' | 'refetch' | 'fetchNextPage'>, words = WORDS) {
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
