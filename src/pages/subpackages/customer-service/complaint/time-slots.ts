import dayjs from 'dayjs'

const DAYS = 15
const DAY = 24 * 3_600_000
const FIRST_HOUR = 6
const LAST_HOUR = 22

/** The last days, today first. */
export const listDays = (now = Date.now()) => Array.from({ length: DAYS }, (_, ago) => dayjs(now - ago * DAY).format('YYYY-MM-DD'))

/** The half hours in which stores are open. */
export const HALF_HOURS = Array.from({ length: LAST_HOUR - FIRST_HOUR + 1 }, (_, at) => FIRST_HOUR + at)
  .flatMap(hour => [`${hour}:00 - ${hour}:30`, `${hour}:30 - ${hour + 1}:00`])
