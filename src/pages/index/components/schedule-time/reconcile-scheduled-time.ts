import type { StorePeriod } from '@/api/home'
import { DeliveryType, ScheduleTimeType } from '@/constants/delivery'
import { useDeliveryStore } from '@/store/modules/delivery'
import { findDay } from '@/utils/booked-day'

/**
 * Deletes the booked time of the current delivery type if the store no longer offers it. Otherwise updates the name of
 * its day, because "tomorrow" may have become "today".
 */
export function reconcileScheduledTime(periods: StorePeriod[]) {
  const { deliveryType, scheduledPickupTime, scheduledDeliveryTime, setDeliveryTime } = useDeliveryStore()
  const isPickup = deliveryType === DeliveryType.SELF
  const booked = isPickup ? scheduledPickupTime : scheduledDeliveryTime
  if (!booked)
    return
  const day = periods[findDay(periods, booked)]
  const isOffered = day?.period.includes(booked.timeRange)
  if (!isOffered || day.date !== booked.date)
    setDeliveryTime(isOffered ? { ...booked, date: day.date } : null, isPickup ? ScheduleTimeType.PICKUP : ScheduleTimeType.DELIVERY, true)
}
