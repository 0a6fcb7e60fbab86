import { afterEach, expect } from 'vitest'
import { takeApp } from './journey'

/** A second try makes up for a tap that the browser missed, not for these errors of the first one. */
const kept = new WeakMap<object, string[]>()

afterEach(({ task }) => {
  const app = takeApp()
  const earlier = kept.get(task) ?? []
  const problems = app?.problems() ?? []
  // A journey that broke off may have expected the lines in its error log later.
  kept.set(task, [...earlier, ...task.result?.state === 'fail' ? app?.faults() ?? [] : problems])
  // Softly: what throws here or later keeps the app from being put away, and the next try would go on in it.
  expect.soft([...earlier, ...problems]).toEqual([])
})
