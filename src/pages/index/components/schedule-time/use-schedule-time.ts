import type { StorePeriod } from '@/api/home'
import { useQuery } from '@tanstack/vue-query'
import { computed, ref, watch } from 'vue'
import { getStorePeriods } from '@/api/store'
import { queueToast } from '@/constants/common'
import { DeliveryType, ScheduleTimeType } from '@/constants/delivery'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useDeliveryStore } from '@/store/modules/delivery'
import { getShoppingContext } from '@/store/shopping-context'
import { calendarDay, findDay } from '@/utils/booked-day'
import { newestWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { queryClient } from '@/utils/query-client'
import { reconcileScheduledTime } from './reconcile-scheduled-time'
import { useAppLeft } from './use-app-left'

export interface ScheduleTimeSettings {
  /** The days and times that came with the home data. They are shown if newer ones can't be loaded. */
  period: StorePeriod[]
  isPageShow: boolean
}

const withTimes = (days: StorePeriod[]) => days.filter(({ period }) => period.length)

/** Returns the earliest time on offer. If it changes, the times in the open popup are out of date. */
const soonest = ([day]: StorePeriod[]) => [day?.date, day?.period[0]].join()

/** Lets the customer choose the day and the time at which goods are delivered or collected. */
export function useScheduleTime(props: ScheduleTimeSettings) {
  const delivery = useDeliveryStore()
  const { storeId, deliveryType, deliveryAddress } = useStoreInfo()
  const startOpening = newestWanted(getShoppingContext)

  const kind = ref(ScheduleTimeType.DELIVERY)
  const isShown = ref(false)
  const dayIndex = ref(0)
  const timeIndex = ref(0)

  const { data, refetch } = useQuery(computed(() => ({
    queryKey: ['/api/index/getstoredeliveryperiod', { storeId: storeId.value, deliveryType: deliveryType.value }],
    queryFn: () => getStorePeriods({
      store_id: storeId.value,
      delivery_type: deliveryType.value,
      latitude: deliveryAddress.value.latitude,
      longitude: deliveryAddress.value.longitude,
    }),
    enabled: false,
    retry: false,
  })), queryClient)

  const days = computed(() => {
    const newest = withTimes(data.value ?? [])
    return newest.length ? newest : withTimes(props.period)
  })
  const times = computed(() => days.value[dayIndex.value]?.period ?? [])

  async function fetchDays() {
    try {
      const { data: answer } = await whileLoading(() => refetch({ throwOnError: true }))
      return withTimes(answer ?? [])
    }
    catch (error) {
      console.error(error)
    }
  }

  async function open(wanted: ScheduleTimeType) {
    const isWanted = startOpening()
    const offered = await fetchDays()
    if (!isWanted() || !props.isPageShow)
      return
    if (offered && !offered.length)
      return tellNothingOffered()
    if (offered)
      reconcileScheduledTime(offered)
    else if (!withTimes(props.period).length)
      return
    kind.value = wanted
    selectBooked()
    isShown.value = true
  }

  function tellNothingOffered() {
    delivery.setDeliveryTime(null, deliveryType.value === DeliveryType.SELF ? ScheduleTimeType.PICKUP : ScheduleTimeType.DELIVERY)
    queueToast('没有可选时间段')
  }

  function selectBooked() {
    const booked = kind.value === ScheduleTimeType.PICKUP ? delivery.scheduledPickupTime : delivery.scheduledDeliveryTime
    dayIndex.value = booked ? Math.max(0, findDay(days.value, booked)) : 0
    timeIndex.value = booked ? Math.max(0, times.value.indexOf(booked.timeRange)) : 0
  }

  const close = () => void (isShown.value = false)

  /** Follows the customer's turn of the wheels. If the day changes, its first time is selected. */
  function turn([day, time]: number[]) {
    timeIndex.value = day === dayIndex.value ? time : 0
    dayIndex.value = day
  }

  function confirm() {
    const day = days.value[dayIndex.value]
    const timeRange = times.value[timeIndex.value]
    if (day?.date && day.date_time && timeRange)
      delivery.setDeliveryTime({ date: day.date, timeRange, canonicalDate: calendarDay(day.date_time) }, kind.value)
    close()
  }

  watch(() => props.period, (offered, former) => {
    if (!isShown.value || soonest(offered) === soonest(former))
      return
    queueToast('可预约时间有更新')
    close()
  })
  watch(() => props.isPageShow, isPageShow => isPageShow || close())
  useAppLeft(isShown, () => open(kind.value))

  return { kind, isShown, days, times, dayIndex, timeIndex, open, close, turn, confirm }
}
