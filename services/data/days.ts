const DAY = 86_400_000

/** Returns a day in the form "1月2日", counted from today. All of China has the time zone UTC+8. */
export function dayName(now: Date, fromToday: number) {
  const day = new Date(now.getTime() + 8 * 3_600_000 + fromToday * DAY)
  return `${day.getUTCMonth() + 1}月${day.getUTCDate()}日`
}

/** Returns when a period such as "18:00-19:00" begins, `fromToday` days from today, in Unix seconds. */
export function startOf(now: Date, fromToday: number, period: string) {
  return endOfDay(now) + (fromToday - 1) * 86_400 + (Number.parseInt(period) || 0) * 3600
}

/** "yyyy-MM-dd HH:mm" */
export function isoMinute(now: Date) {
  return new Date(now.getTime() + 8 * 3_600_000).toISOString().slice(0, 16).replace('T', ' ')
}

/** "yyyy-MM-dd" */
export const isoDay = (now: Date) => isoMinute(now).slice(0, 10)

/** Unix seconds of the next midnight. */
export function endOfDay(now: Date) {
  const shifted = now.getTime() + 8 * 3_600_000
  return Math.ceil((shifted + 1) / DAY) * 86_400 - 8 * 3_600
}
