import { afterEach, expect } from 'vitest'
import { takeApp } from './journey'

/** The errors of each journey's earlier tries. A second try may only make up for a missed tap, not for these errors. */
const kept = new WeakMap<object, string[]>()

afterEach(({ task }) => {
  const app = takeApp()
  const earlier = kept.get(task) ?? []
  const problems = app?.problems() ?? []
  // The error log of a journey that broke off doesn't count: the journey may have expected its lines only later.
  kept.set(task, [...earlier, ...task.result?.state === 'fail' ? app?.faults() ?? [] : problems])
  // `soft`, because an exception here would keep the app from being closed, and the next try would go on in it.
  expect.soft([...earlier, ...problems]).toEqual([])
})
