import type { StorePeriod } from '@/api/home'
import type { ScheduledTime } from '@/constants/delivery'
import dayjs from 'dayjs'
import { DeliveryType, ScheduleTimeType } from '@/constants/delivery'
import { useDeliveryStore } from '@/store/modules/delivery'

/** Stores write the day with or without an hour. */
export const calendarDay = (date: string) => dayjs(date).format('YYYY-MM-DD')

/** The place of the booked day among those offered; -1: it is not. */
export function findDay(periods: StorePeriod[], { canonicalDate }: ScheduledTime) {
  const day = calendarDay(canonicalDate)
  return periods.findIndex(({ date_time }) => calendarDay(date_time) === day)
}

/** Drops the time booked for the present mode when the store offers it no more. */
export function reconcileScheduledTime(periods: StorePeriod[]) {
  const { deliveryType, scheduledPickupTime, scheduledDeliveryTime, setDeliveryTime } = useDeliveryStore()
  const isPickup = deliveryType === DeliveryType.SELF
  const booked = isPickup ? scheduledPickupTime : scheduledDeliveryTime
  if (booked && !periods[findDay(periods, booked)]?.period.includes(booked.timeRange))
    setDeliveryTime(null, isPickup ? ScheduleTimeType.PICKUP : ScheduleTimeType.DELIVERY, true)
}
