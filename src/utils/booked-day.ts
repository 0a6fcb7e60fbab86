import dayjs from 'dayjs'

/** Stores write the day with or without an hour. */
export const calendarDay = (date: string) => dayjs(date).format('YYYY-MM-DD')

interface Day {
  /** As shown: the words of a day change overnight. */
  date: string
}

/** The place of a booked day among those offered; -1: it is not. Without a calendar day only its words can tell. */
export function findDay(offered: (Day & { date_time?: string })[], { date, canonicalDate }: Day & { canonicalDate?: string }) {
  return offered.findIndex(day => day.date_time && canonicalDate
    ? calendarDay(day.date_time) === calendarDay(canonicalDate)
    : day.date === date)
}
