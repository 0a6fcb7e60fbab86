import type { MemberRank } from '@/api/member'
import { expect, it } from 'vitest'
import { viewLevels } from './levels'

const RANKS = [1, 2, 3].map(rank_id => ({ rank_id }) as MemberRank)

it.each([
  { own: 2, lower: [1], higher: [3], next: 3 },
  { own: 3, lower: [1, 2], higher: [], next: undefined },
  { own: 9, lower: [], higher: [1, 2, 3], next: 1 },
])('sees the levels from level $own', ({ own, lower, higher, next }) => {
  const { levels, nextLevel } = viewLevels(RANKS, { rank_id: own })

  expect(levels.filter(({ isLower }) => isLower).map(({ rank_id }) => rank_id)).toEqual(lower)
  expect(levels.filter(({ isHigher }) => isHigher).map(({ rank_id }) => rank_id)).toEqual(higher)
  expect(nextLevel?.rank_id).toBe(next)
})

it('sees no levels where the services send none', () => {
  expect(viewLevels().levels).toEqual([])
})
