import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { findPlace, getWeek } from './week'

it.each([
  ['2026-01-04', '四五六日一二三', '2026-01-01'],
  ['2026-01-07', '日一二三四五六', '2026-01-04'],
  ['2026-01-03', '三四五六日一二', '2025-12-31'],
])('has %s in the middle', (today, letters, first) => {
  const week = getWeek(dayjs(today))
  expect([week.map(({ letter }) => letter).join(''), week[0].date, week[3].date]).toEqual([letters, first, today])
})

it('marks the weekday of a date, also of another week', () => {
  const week = getWeek(dayjs('2026-01-07'))
  expect(['2026-01-08', '2026-01-07', '2026-02-03'].map(date => findPlace(week, date))).toEqual([4, 3, 2])
})
