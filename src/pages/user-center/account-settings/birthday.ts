import dayjs from 'dayjs'

const FIRST_YEAR = 1900

/** The date that the wheels show at first. */
export const USUAL_BIRTHDAY = dayjs('2000-01-01').toDate()

const count = (length: number) => Array.from({ length }, (_, at) => at + 1)

/** Returns the rows of the year, month and day wheels while `chosen` is selected. No row leads to a future date. */
export function getBirthdayWheels(chosen: Date, today = new Date()) {
  const date = dayjs(chosen)
  const years = today.getFullYear() - FIRST_YEAR + 1
  const months = date.isSame(today, 'year') ? today.getMonth() + 1 : 12
  const days = date.isSame(today, 'month') ? today.getDate() : date.daysInMonth()
  return [
    count(years).map(year => `${FIRST_YEAR - 1 + year}年`),
    count(months).map(month => `${month}月`),
    count(days).map(day => `${day}日`),
  ]
}

export const getPlaces = (date: Date) => [date.getFullYear() - FIRST_YEAR, date.getMonth(), date.getDate() - 1]

/** Returns the date that the wheels show: the last of the month for 31 February, today for a future date. */
export function getDateAt([year, month, day]: number[], today = new Date()) {
  const first = dayjs(new Date(FIRST_YEAR + year, month, 1))
  const date = first.date(Math.min(day + 1, first.daysInMonth()))
  return date.isAfter(today) ? today : date.toDate()
}

export const writeBirthday = (date: Date) => dayjs(date).format('YYYYMMDD')

/** Writes "yyyyMMdd" and "MMdd" with dots. Any other text stays as it is. */
export function describeBirthday(text: string) {
  const parts = text.length === 8 ? [text.slice(0, 4), text.slice(4, 6), text.slice(6)] : [text.slice(0, 2), text.slice(2)]
  return text.length === 8 || text.length === 4 ? parts.join('.') : text
}
