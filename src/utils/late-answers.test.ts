import { expect, it } from 'vitest'
import { newestWanted, stillWanted } from './late-answers'

it('wants an answer while all that it was asked for is the same', () => {
  let customer = 'a'
  let tab = 1
  const isWanted = stillWanted(() => customer, () => tab)
  expect(isWanted()).toBe(true)
  tab = 2
  expect(isWanted()).toBe(false)
  tab = 1
  customer = 'b'
  expect(isWanted()).toBe(false)
})

it('wants the newest answer alone', () => {
  let store = 1
  const ask = newestWanted(() => store)
  const first = ask()
  const second = ask()
  expect([first(), second()]).toEqual([false, true])
  store = 2
  expect(second()).toBe(false)
})
