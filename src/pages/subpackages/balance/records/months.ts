import type { Dayjs } from 'dayjs'
import dayjs from 'dayjs'

/** No records are older. */
const FIRST_YEAR = 2025
const FIRST_MONTH = dayjs(new Date(FIRST_YEAR, 0, 1))

/** The current month, or the first month with records if the phone's clock is wrong and shows an earlier date. */
export function latestMonth() {
  const today = dayjs()
  return today.isBefore(FIRST_MONTH) ? FIRST_MONTH : today
}

const range = (length: number) => Array.from({ length }, (_, at) => at)

/** The rows of the wheels for year and month. In the latest year, the months end with the latest one. */
export function monthWheels(chosen: Dayjs, latest: Dayjs) {
  const months = chosen.year() < latest.year() ? 12 : latest.month() + 1
  return [
    range(latest.year() - FIRST_YEAR + 1).map(at => `${FIRST_YEAR + at}年 `),
    range(months).map(at => `${at + 1}月 `),
  ]
}

export const placesOf = (month: Dayjs) => [month.year() - FIRST_YEAR, month.month()]

/** The month at which the wheels stand, or the latest one if that month is still to come. */
export function monthAt([year = 0, month = 0]: number[], latest: Dayjs) {
  const turnedTo = Math.min(FIRST_YEAR + year, latest.year())
  const chosen = dayjs(new Date(turnedTo, month, 1))
  return chosen.isAfter(latest) ? latest : chosen
}
