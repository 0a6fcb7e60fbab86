import { beforeEach, expect, it, vi } from 'vitest'
import { useHeaderFold } from './use-header-fold'

beforeEach(() => void vi.useFakeTimers())

it('folds and unfolds with the list of the current tab, with room between the two', () => {
  const { isFolded, scrolled } = useHeaderFold('all')
  const steps: [tab: string, offset: number, isFolded: boolean][] = [
    ['all', 16, false],
    ['spent', 200, false],
    ['all', 17, true],
    ['all', 9, true],
    ['spent', 0, true],
    ['all', 8, false],
  ]
  for (const [tab, offset, expected] of steps) {
    scrolled(tab, offset)
    expect([tab, offset, isFolded.value]).toEqual([tab, offset, expected])
  }
})

it('stays folded while a new tab begins at its top, except for who pulls it down', async () => {
  const { isFolded, offset, scrolled, reachedTop, pulledDown, changeTab } = useHeaderFold('all')
  scrolled('all', 100)
  await changeTab('spent')
  vi.advanceTimersByTime(299)
  reachedTop('spent')
  expect([isFolded.value, offset.value]).toEqual([true, 0])
  vi.advanceTimersByTime(1)
  reachedTop('spent')
  expect(isFolded.value).toBe(false)

  scrolled('spent', 100)
  await changeTab('all')
  pulledDown('all')
  expect(isFolded.value).toBe(false)
})
