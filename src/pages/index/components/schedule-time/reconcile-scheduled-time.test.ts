import { expect, it } from 'vitest'
import { installStores } from '../../../../../tests/host'
import { DeliveryType, ScheduleTimeType } from '../../../../constants/delivery'

const { HELAN_DELIVERY, SELF } = DeliveryType
const periods = [
  { date: '今天', date_time: '2026-03-01', period: ['18:00-19:00'] },
  { date: '明天', date_time: '2026-03-02 00:00:00', period: ['09:00-10:00', '10:00-11:00'] },
]
const slot = (canonicalDate: string, timeRange: string, date = '今天') => ({ date, canonicalDate, timeRange })

it.each([
  { case: 'still offered', mode: HELAN_DELIVERY, booked: slot('2026-03-02', '10:00-11:00', '明天'), keeps: 'both' },
  { case: 'day written with its hour', mode: HELAN_DELIVERY, booked: slot('2026/3/1 00:00', '18:00-19:00'), keeps: 'both' },
  { case: 'hour of another day', mode: HELAN_DELIVERY, booked: slot('2026-03-01', '09:00-10:00'), keeps: 'pickup' },
  { case: 'day gone', mode: SELF, booked: slot('2026-02-28', '18:00-19:00'), keeps: 'delivery' },
])('keeps a booked time while the store offers it: $case', async ({ mode, booked, keeps }) => {
  await installStores()
  const { useDeliveryStore } = await import('@/store/modules/delivery')
  const { reconcileScheduledTime } = await import('./reconcile-scheduled-time')
  const delivery = useDeliveryStore()
  delivery.setDeliveryTypeList([{ delivery_type: mode, name: '' }], true)
  delivery.setDeliveryTime(booked, ScheduleTimeType.DELIVERY)
  delivery.setDeliveryTime(booked, ScheduleTimeType.PICKUP)

  reconcileScheduledTime(periods)
  expect(delivery.scheduledDeliveryTime).toEqual(keeps === 'pickup' ? null : booked)
  expect(delivery.scheduledPickupTime).toEqual(keeps === 'delivery' ? null : booked)
  expect(delivery.restoreScheduledDeliveryTime()[1]).toBe(false)
})

it('calls a day by its words of today', async () => {
  await installStores()
  const { useDeliveryStore } = await import('@/store/modules/delivery')
  const { reconcileScheduledTime } = await import('./reconcile-scheduled-time')
  const delivery = useDeliveryStore()
  delivery.setDeliveryTime(slot('2026-03-01', '18:00-19:00', '明天'), ScheduleTimeType.DELIVERY)
  reconcileScheduledTime(periods)
  expect(delivery.scheduledDeliveryTime).toEqual(slot('2026-03-01', '18:00-19:00'))
})
