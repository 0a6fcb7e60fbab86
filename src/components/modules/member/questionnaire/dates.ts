import type { Question } from '@/api/questionnaire'
import { twoDigits } from '@/utils/time-left'

/** The number of days in each month. February has 29, because a birthday is chosen without its year. */
const DAYS = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31]
const FIRST_YEAR = 1900

const count = (length: number) => Array.from({ length }, (_, at) => at + 1)

/** Returns a birthday (MMDD) as places on the wheels for month and day. A text that is no birthday gives 1 January. */
export function readBirthday(text: string) {
  const [, month = 0, day = 0] = (/^(\d\d)(\d\d)$/.exec(text) ?? []).map(Number)
  return day >= 1 && day <= DAYS[month - 1] ? [month - 1, day - 1] : [0, 0]
}

/** Replaces a day that the month doesn't have by the month's last day. */
export const fitDay = ([month, day]: number[]) => [month, Math.min(day, DAYS[month] - 1)]

export const getBirthdayWheels = ([month]: number[]) => [count(12).map(number => `${number}月`), count(DAYS[month]).map(number => `${number}日`)]

/** Returns the birthday as answers contain it: MMDD. */
export const writeBirthday = (places: number[]) => places.map(place => twoDigits(place + 1)).join('')

export const describeBirthday = (text: string) => /^\d{4}$/.test(text) ? `${Number(text.slice(0, 2))}月${Number(text.slice(2))}日` : text

const isYear = (text: string) => /^\d{4}$/.test(text)

export const describeYear = (text: string) => isYear(text) ? `${text}年` : text

/** Returns the years to choose from, latest first: those that the question offers or else all, and the chosen one. */
export function getYears({ options }: Question, current: string) {
  const offered = options.map(({ option_text }) => option_text?.trim() ?? '').filter(isYear)
  const all = offered.length ? offered : count(new Date().getFullYear() - FIRST_YEAR + 1).map(number => String(FIRST_YEAR - 1 + number))
  return [...new Set(isYear(current) ? [...all, current] : all)].sort((one, other) => Number(other) - Number(one))
}
