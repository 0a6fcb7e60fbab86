import dayjs from 'dayjs'

/** Days are "yyyy-MM-dd". */
export interface Bounds { from: string, to: string }

const readDay = (day: string) => day.split('-').map(Number)
const count = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, at) => first + at)

export const fitDay = (day: string, { from, to }: Bounds) => day < from ? from : day > to ? to : day

/** The years, the months of the chosen year and the days of the chosen month that lie within the bounds. */
function numbersFor(day: string, { from, to }: Bounds) {
  const [year, month] = readDay(day)
  const [firstYear, firstMonth, firstDay] = readDay(from)
  const [lastYear, lastMonth, lastDay] = readDay(to)
  const isIn = (otherYear: number, otherMonth: number) => year === otherYear && month === otherMonth
  return [
    count(firstYear, lastYear),
    count(year === firstYear ? firstMonth : 1, year === lastYear ? lastMonth : 12),
    count(isIn(firstYear, firstMonth) ? firstDay : 1, isIn(lastYear, lastMonth) ? lastDay : dayjs(new Date(year, month - 1)).daysInMonth()),
  ]
}

/** Returns the rows of the wheels, and at which row each wheel stands for the given day. */
export function dayWheels(day: string, bounds: Bounds) {
  const numbers = numbersFor(day, bounds)
  const parts = readDay(day)
  return {
    wheels: numbers.map((wheel, at) => wheel.map(number => `${number}${'年月日'[at]}`)),
    places: numbers.map((wheel, at) => wheel.indexOf(parts[at])),
  }
}

/** Returns the day to which the wheels were turned, within the bounds; for 31 February, the last day of the month. */
export function turnTo(places: number[], day: string, bounds: Bounds) {
  const [year, month, date] = numbersFor(day, bounds).map((wheel, at) => wheel[places[at]] ?? wheel[wheel.length - 1])
  const first = dayjs(new Date(year, month - 1))
  return fitDay(first.date(Math.min(date, first.daysInMonth())).format('YYYY-MM-DD'), bounds)
}
