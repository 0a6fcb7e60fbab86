import type { EvaluationRecord } from '@/api/evaluation'
import { expect, it, vi } from 'vitest'
import { mountHook } from '../../../../tests/host'

const likeEvaluation = vi.hoisted(() => vi.fn<(body: object) => Promise<unknown>>())
vi.mock('@/api/evaluation', async original => ({ ...await original<object>(), likeEvaluation }))

async function openReview(more: Partial<EvaluationRecord> = {}) {
  likeEvaluation.mockReset().mockResolvedValue(undefined)
  const review: EvaluationRecord = { created_time: '', like_num: '5', is_like: 0, rider_evaluation_id: '7', ...more }
  const { useLike } = await import('./use-like')
  const { result: like } = await mountHook(() => useLike(() => review))
  const shown = () => [like.isLiked.value, like.likeCount.value]
  return { review, like, shown }
}

it('shows a like at once and keeps it in the list', async () => {
  const { review, like, shown } = await openReview({ order_goods_evaluation_id: '3' })
  const liked = like.toggleLike()
  expect(shown()).toEqual([true, 6])
  await liked
  expect(shown()).toEqual([true, 6])
  expect(review).toMatchObject({ is_like: 1, like_num: 6 })
  expect(likeEvaluation.mock.calls).toEqual([[{ is_like: 1, order_goods_evaluation_id: '3' }]])
})

it('sends the taps of an impatient customer in their order', async () => {
  const { like, shown } = await openReview()
  const first = like.toggleLike()
  like.toggleLike()
  expect(shown()).toEqual([false, 5])
  await first
  expect(shown()).toEqual([false, 5])
  expect(likeEvaluation.mock.calls).toEqual([
    [{ is_like: 1, rider_evaluation_id: '7' }],
    [{ is_like: 0, rider_evaluation_id: '7' }],
  ])
})

it('takes back what the service did not take', async () => {
  const { like, shown } = await openReview({ is_like: '1' })
  likeEvaluation.mockRejectedValue(new Error('offline'))
  const unliked = like.toggleLike()
  expect(shown()).toEqual([false, 4])
  await unliked
  expect(shown()).toEqual([true, 5])
})
