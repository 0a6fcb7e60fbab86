import type { PagedListSettings } from './use-paged-list'
import { expect, it, vi } from 'vitest'
import { nextTick, reactive, watch } from 'vue'
import { mountHook } from '../../../../tests/host'

/** A list over `rows` rows; `asked` holds the pages that were asked for, `answer` lets the oldest question go on. */
async function openList(rows: number, choice: Partial<PagedListSettings<number>> = {}) {
  const { queryClient } = await import('@/utils/query-client')
  queryClient.setDefaultOptions({ queries: { retry: false } })
  const { usePagedList } = await import('./use-paged-list')
  const asked: number[] = []
  const waiting: ((isFine: boolean) => void)[] = []

  const settings = reactive<PagedListSettings<number>>({
    queryKey: ['rows'],
    fetchFn: (page, pageSize) => new Promise((resolve, reject) => {
      asked.push(page)
      const first = (page - 1) * pageSize
      const answer = Array.from({ length: Math.max(Math.min(pageSize, rows - first), 0) }, (_, index) => first + index)
      waiting.push(isFine => isFine ? resolve(answer) : reject(new Error('offline')))
    }),
    enabled: true,
    autoFetch: true,
    pageSize: 10,
    initialPage: 1,
    staleTime: 0,
    gcTime: 300000,
    ...choice,
  })
  const { result: list } = await mountHook(() => usePagedList(settings))

  async function answer(isFine = true) {
    await vi.waitFor(() => expect(waiting.length).toBeGreaterThan(0))
    waiting.shift()?.(isFine)
    await new Promise(resolve => setTimeout(resolve, 5))
  }
  return { list, settings, asked, answer, queryClient }
}

it('joins the pages and asks for each once, however often the end is reached', async () => {
  const { list, asked, answer } = await openList(25)
  list.reachEnd()
  await answer()
  list.reachEnd()
  list.reachEnd()
  await nextTick()
  list.reachEnd()
  await answer()
  list.reachEnd()
  await answer()
  list.reachEnd()
  expect(list.listData.value).toEqual(Array.from({ length: 25 }, (_, index) => index))
  expect(list.pageParams.value).toMatchObject({ hasNextPage: false, total: 25 })
  expect(asked).toEqual([1, 2, 3])
})

it('needs one more question to see that a full page was the last', async () => {
  const { list, asked, answer } = await openList(10)
  await answer()
  expect(list.pageParams.value.hasNextPage).toBe(true)
  list.reachEnd()
  await answer()
  expect(list.pageParams.value).toMatchObject({ hasNextPage: false, total: 10 })
  expect(asked).toEqual([1, 2])
})

it('lets a reload finish before it asks for the next page', async () => {
  const { list, asked, answer } = await openList(30)
  await answer()
  const refreshed = list.refresh()
  await nextTick()
  list.reachEnd()
  expect(list.isRefreshing.value).toBe(true)
  await answer()
  await refreshed
  await answer()
  expect(asked).toEqual([1, 1, 2])
  expect(list.pageParams.value.total).toBe(20)
})

it('keeps its rows when a page fails and asks again', async () => {
  const { list, asked, answer } = await openList(15)
  await answer()
  list.reachEnd()
  await answer(false)
  expect(list.pageParams.value).toMatchObject({ isError: true, total: 10 })
  list.fetchNextPage()
  await answer()
  expect(list.pageParams.value).toMatchObject({ isError: false, total: 15 })
  expect(asked).toEqual([1, 2, 2])
})

it('stops the refresh indicator after a failed reload', async () => {
  const { list, answer } = await openList(5)
  await answer()
  const refreshed = list.refresh()
  await answer(false)
  await refreshed
  expect(list.isRefreshing.value).toBe(false)
  expect(list.pageParams.value).toMatchObject({ isError: true, total: 5 })
})

it('lets the refresh indicator go where there is no network, and reloads when it is back', async () => {
  const { onlineManager } = await import('@tanstack/vue-query')
  const { list, asked, answer } = await openList(5)
  await answer()
  onlineManager.setOnline(false)
  const refreshed = list.refresh()
  await vi.waitFor(() => expect(list.isRefreshing.value).toBe(false))
  expect(asked).toEqual([1])

  onlineManager.setOnline(true)
  await answer()
  await refreshed
  expect(asked).toEqual([1, 1])
})

it('hides the last line until new rows are laid out above it', async () => {
  const { list, queryClient, answer } = await openList(5)
  await answer()
  await vi.waitFor(() => expect(list.showsFooter.value).toBe(true))
  const states: boolean[] = []
  watch(list.showsFooter, isShown => states.push(isShown))
  queryClient.setQueryData(['rows'], { pages: [{ list: [7] }], pageParams: [1] })
  await vi.waitFor(() => expect(states).toEqual([false, true]))
})

it('loads nothing while it is not enabled, and starts anew for a new key', async () => {
  const { settings, asked, answer, list } = await openList(15, { enabled: false })
  list.reachEnd()
  await nextTick()
  expect(asked).toEqual([])
  settings.enabled = true
  await answer()
  list.reachEnd()
  await answer()
  settings.queryKey = ['other rows']
  await answer()
  expect(asked).toEqual([1, 2, 1])
  expect(list.pageParams.value.total).toBe(10)
})
