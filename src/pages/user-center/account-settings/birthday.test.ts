import { expect, it } from 'vitest'
import { describeBirthday, getBirthdayWheels, getDateAt, getPlaces, writeBirthday } from './birthday'

const today = new Date(2026, 2, 14, 9, 30)

it.each([
  ['as they stand', [100, 0, 30], '20000131'],
  ['past the end of a short month', [101, 1, 30], '20010228'],
  ['in a leap year', [100, 1, 30], '20000229'],
  ['today', [126, 2, 13], '20260314'],
  ['after today', [126, 11, 30], '20260314'],
  ['at the very first day', [0, 0, 0], '19000101'],
])('reads wheels %s', (_, places, birthday) => {
  expect(writeBirthday(getDateAt(places, today))).toBe(birthday)
})

it.each([
  [new Date(2001, 1, 3), 12, 28],
  [new Date(2026, 0, 31), 3, 31],
  [today, 3, 14],
])('offers for %s %d months and %d days, and stands at the date', (date, months, days) => {
  const wheels = getBirthdayWheels(date, today)
  expect(wheels.map(({ length }) => length)).toEqual([127, months, days])
  expect(wheels.map((rows, wheel) => Number.parseInt(rows[getPlaces(date)[wheel]]))).toEqual([date.getFullYear(), date.getMonth() + 1, date.getDate()])
})

it.each([['19900616', '1990.06.16'], ['0616', '06.16'], ['保密', '保密'], ['', '']])('shows %j as %j', (text, shown) => {
  expect(describeBirthday(text)).toBe(shown)
})
