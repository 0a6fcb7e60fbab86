import type { BusinessLineSettings } from './business-line'
import { expect, it } from 'vitest'
import { installStores } from '../../../../../tests/host'
import { DeliveryType, ScheduleTimeType } from '../../../../constants/delivery'

const { HELAN_DELIVERY, SELF, HALF_DAY_DELIVERY, NATIONWIDE_DELIVERY, PRE_SALE_CITY } = DeliveryType
const { DELIVERY, PICKUP } = ScheduleTimeType
const evening = { date: '今天', timeRange: '18:00-19:00', canonicalDate: '2026-03-01' }

interface Case extends Partial<BusinessLineSettings> {
  /** The store's delivery types. The first one is the current one. */
  modes: DeliveryType[]
  isBooked?: boolean
  hasAddress?: boolean
  shows: unknown
}

it.each<Case>([
  { modes: [HELAN_DELIVERY, HALF_DAY_DELIVERY], isSchedule: true, shows: 'switch' },
  { modes: [HELAN_DELIVERY, HALF_DAY_DELIVERY], shows: { label: '即时送' } },
  { modes: [HELAN_DELIVERY, HALF_DAY_DELIVERY], isBooked: true, shows: 'switch' },
  { modes: [HALF_DAY_DELIVERY, SELF], isSchedule: true, shows: { label: '定时达', description: '预约送达时间', books: DELIVERY } },
  { modes: [PRE_SALE_CITY, HALF_DAY_DELIVERY], isBooked: true, shows: { label: '定时达', description: '预约今天18:00-19:00送达', books: DELIVERY } },
  { modes: [SELF, HALF_DAY_DELIVERY], distance: 999, shows: { label: '到店自提', description: '预约自提时间', books: PICKUP } },
  { modes: [SELF], distance: 999, hasAddress: true, shows: { label: '到店自提', description: '1km | 预约自提时间', books: PICKUP } },
  { modes: [SELF], distance: 1234, hasAddress: true, isBooked: true, shows: { label: '到店自提', description: '1.23km | 预约今天18:00-19:00到店', books: PICKUP } },
  { modes: [SELF], hasAddress: true, shows: { label: '到店自提', description: '预约自提时间', books: PICKUP } },
  { modes: [NATIONWIDE_DELIVERY], shows: 'nationwide' },
  { modes: [PRE_SALE_CITY], shows: undefined },
])('tells how the customer is served: $modes, $shows', async ({ modes, isSchedule = false, distance, isBooked, hasAddress, shows }) => {
  await installStores()
  const { useDeliveryStore } = await import('@/store/modules/delivery')
  const { useAddressStore } = await import('@/store/modules/address')
  const { getBusinessLine } = await import('./business-line')
  const delivery = useDeliveryStore()
  delivery.setDeliveryTypeList(modes.map(mode => ({ delivery_type: mode, name: '' })), true)
  delivery.setDeliveryType(modes[0])
  if (isBooked)
    [DELIVERY, PICKUP].forEach(kind => delivery.setDeliveryTime(evening, kind))
  if (hasAddress)
    useAddressStore().deliveryAddress = { ...useAddressStore().deliveryAddress, isDefault: false }

  expect(getBusinessLine({ isSchedule, distance })).toEqual(shows)
})
