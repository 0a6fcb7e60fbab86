import { expect, it, vi } from 'vitest'
import { EvaluationFilter } from '@/api/evaluation'
import { createHost, mountHook } from '../../../../tests/host'

/** Opens a list of reviews. `answer` stands in for the service. */
async function openReviews(enabled: boolean, answer: () => Promise<object>) {
  createHost({ page: 'pages/products/detail/evaluation/index' })
  const { useReviewList } = await import('./use-review-list')
  const { queryClient } = await import('@/utils/query-client')
  queryClient.setDefaultOptions({ queries: { retry: false } })
  const fetchFn = vi.fn(answer)
  const { result } = await mountHook(() => useReviewList({ enabled, getKey: ({ order }) => ['reviews', order], fetchFn: fetchFn as never }))
  return { ...result, fetchFn }
}

it('goes on telling how many reviews there are when a tab fails to load', async () => {
  const { counts, openTab, state, fetchFn } = await openReviews(true, async () => ({ evaluation_list: [{}], all_count: '51', pic_count: 3 }))
  await vi.waitFor(() => expect(counts.value).toEqual({ [EvaluationFilter.ALL]: 51, [EvaluationFilter.IMAGE]: 3 }))
  fetchFn.mockRejectedValue(new Error('offline'))
  openTab(EvaluationFilter.TIME)
  await vi.waitFor(() => expect(state.value).toBe('error'))
  expect(counts.value[EvaluationFilter.ALL]).toBe(51)
})

it('waits with nothing to ask for, until the customer pulls: then it has failed', async () => {
  const { state, refresh, fetchFn } = await openReviews(false, () => Promise.reject(new Error('没有uuid')))
  expect([state.value, fetchFn.mock.calls.length]).toEqual(['loading', 0])
  await refresh()
  expect(state.value).toBe('error')
})
