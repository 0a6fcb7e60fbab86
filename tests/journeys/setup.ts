import { afterEach, expect } from 'vitest'
import { takeProblems } from './journey'

/** Of each journey that went to its end: its second try makes up for a tap that the browser missed, not for these. */
const problems = new WeakMap<object, string[]>()

afterEach(({ task }) => {
  const found = [...problems.get(task) ?? [], ...takeProblems()]
  if (task.result?.state === 'pass')
    problems.set(task, found)
  // Softly: what throws here or later keeps the app from being put away, and the next try would go on in it.
  expect.soft(found).toEqual([])
})
