import type { InvoiceTimeFilter } from './time-filter'
import dayjs from 'dayjs'
import { computed, ref } from 'vue'
import { queueToast } from '@/constants/common'
import { ANY_TIME, BETWEEN_DAYS } from './time-filter'

export type Edge = 'startTime' | 'endTime'

/** The first day that can be chosen if the services don't name the day of the first order. */
const EARLIEST = '2015-11-13'

/** The time filter while the customer is choosing it. */
export function useTimeChoice() {
  const choice = ref(ANY_TIME)
  const span = ref({ from: EARLIEST, to: EARLIEST })

  /** Starts with the filter that the list uses now. */
  function begin(applied: InvoiceTimeFilter, earliest?: string) {
    choice.value = applied
    span.value = { from: earliest || EARLIEST, to: dayjs().format('YYYY-MM-DD') }
  }

  const chooseMonths = (nearlyMonthNum: number) => void (choice.value = { ...ANY_TIME, nearlyMonthNum })

  /** The days that can be chosen. */
  const bounds = computed(() => ({
    startTime: { from: span.value.from, to: choice.value.endTime || span.value.to },
    endTime: { from: choice.value.startTime || span.value.from, to: span.value.to },
  }))

  function chooseDay(edge: Edge, day: string) {
    const next = { ...choice.value, [edge]: day }
    if (next.startTime && next.endTime) {
      if (next.startTime > next.endTime)
        return queueToast(edge === 'startTime' ? '开始时间不能大于结束时间' : '结束时间不能小于开始时间')
      next.nearlyMonthNum = BETWEEN_DAYS
    }
    choice.value = next
  }

  const clearDay = (edge: Edge) => void (choice.value = { ...choice.value, [edge]: '' })

  /** Returns the filter. If one of its two days is missing, asks for it with a toast and returns nothing. */
  function finish(): InvoiceTimeFilter | undefined {
    const { startTime, endTime, nearlyMonthNum } = choice.value
    if (startTime && !endTime)
      return void queueToast('请选择结束时间')
    if (endTime && !startTime)
      return void queueToast('请选择开始时间')
    // `nearlyMonthNum` may still be `BETWEEN_DAYS` if both days were cleared.
    return startTime ? choice.value : { ...ANY_TIME, nearlyMonthNum: Math.max(nearlyMonthNum, 0) }
  }

  return { choice, bounds, begin, chooseMonths, chooseDay, clearDay, finish }
}
