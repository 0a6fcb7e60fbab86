import { afterEach, expect } from 'vitest'
import { takeProblems } from './journey'

// Before the app is closed: a journey that failed while it was being put away would not be tried again.
afterEach(({ task }) => {
  const problems = takeProblems()
  // A second failure would leave the app, with all that the first try has done, to the next one.
  if (task.result?.state === 'fail')
    console.error('Errors of the journey that failed:', problems)
  else
    expect(problems).toEqual([])
})
