import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { monthAt, monthWheels } from './months'

const latest = dayjs(new Date(2026, 2, 20))

it.each([
  [[0, 11], '202512'],
  [[1, 0], '202601'],
  [[1, 2], '202603'],
  // The customer chose December first, and then the latest year, which has no December yet.
  [[1, 11], '202603'],
  [[7, 0], '202601'],
  [[], '202501'],
])('wheels at %o stand for %s', (places, month) => {
  expect(monthAt(places, latest).format('YYYYMM')).toBe(month)
})

it('offers no month that has not come yet', () => {
  const monthsOf = (year: number) => monthWheels(dayjs(new Date(year, 0, 1)), latest)[1]
  expect([monthsOf(2025).length, monthsOf(2026)]).toEqual([12, ['1月 ', '2月 ', '3月 ']])
})
