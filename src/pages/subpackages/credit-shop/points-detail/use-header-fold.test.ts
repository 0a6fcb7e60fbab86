import { beforeEach, expect, it, vi } from 'vitest'
import { useHeaderFold } from './use-header-fold'

beforeEach(() => void vi.useFakeTimers())

const LONG = 3000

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
    scrolled(tab, { scrollTop: offset, scrollHeight: LONG })
    expect([tab, offset, isFolded.value]).toEqual([tab, offset, expected])
  }
})

it('stays over a list that would fit without it, and slide back to its top', () => {
  const { isFolded, scrolled } = useHeaderFold('all')
  scrolled('all', { scrollTop: 40, scrollHeight: 600 })
  expect(isFolded.value).toBe(false)
})

it('stays folded while a new tab begins at its top, except for who pulls it down', async () => {
  const { isFolded, offset, scrolled, reachedTop, pulledDown, changeTab } = useHeaderFold('all')
  scrolled('all', { scrollTop: 100, scrollHeight: LONG })
  await changeTab('spent')
  vi.advanceTimersByTime(299)
  reachedTop('spent')
  expect([isFolded.value, offset.value]).toEqual([true, 0])
  vi.advanceTimersByTime(1)
  reachedTop('spent')
  expect(isFolded.value).toBe(false)

  scrolled('spent', { scrollTop: 100, scrollHeight: LONG })
  await changeTab('all')
  pulledDown('all')
  expect(isFolded.value).toBe(false)
})
