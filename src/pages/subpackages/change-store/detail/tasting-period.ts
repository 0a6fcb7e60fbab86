import type { StoreTastingGoods } from '@/api/store-visit'
import dayjs from 'dayjs'

/** Reads a date. Its dashes are replaced, because an iPhone can't read a date with dashes if a time follows. */
const readDay = (text?: string | null) => dayjs((text ?? '').replace(/-/g, '/'))

/** When a goods can be tasted: one day, or the first and the last. */
export function formatTastingPeriod({ start_date, end_date }: Pick<StoreTastingGoods, 'start_date' | 'end_date'>) {
  const [start, end] = [readDay(start_date), readDay(end_date)]
  if (!start.isValid() || !end.isValid())
    return ''
  const days = [start.format('M.D'), end.format('M.D')]
  return start.isSame(end, 'day') ? days[0] : days.join('-')
}
