/** From which time orders are listed. Days are "yyyy-MM-dd"; a complete filter has both or neither. */
export interface InvoiceTimeFilter {
  startTime: string
  endTime: string
  /** How many months back the orders can be. 0: orders of any time, -1: orders between the two days. */
  nearlyMonthNum: number
}

export const ANY_TIME: InvoiceTimeFilter = { startTime: '', endTime: '', nearlyMonthNum: 0 }

export const BETWEEN_DAYS = -1

export const QUICK_RANGES = [
  { months: 0, name: '全部' },
  { months: 1, name: '近1个月' },
  { months: 3, name: '近3个月' },
  { months: 6, name: '近6个月' },
]

export function describeTime({ startTime, endTime, nearlyMonthNum }: InvoiceTimeFilter) {
  if (startTime && endTime)
    return `${startTime} - ${endTime}`
  return QUICK_RANGES.find(({ months }) => months && months === nearlyMonthNum)?.name ?? '全部时间'
}
