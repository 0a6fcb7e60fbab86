import type { ScheduledTime } from '@/constants/delivery'
import { BusinessTypeName, DeliveryType, ScheduleTimeType } from '@/constants/delivery'
import { useAddressStore } from '@/store/modules/address'
import { useDeliveryStore } from '@/store/modules/delivery'
import { formatDistance } from '@/utils/distance'

/** The two kinds of delivery between which the customer can switch if the store offers both. */
export type BusinessType = 'INSTANT_DELIVERY' | 'SCHEDULED_DELIVERY'

export interface BusinessLineSettings {
  /** The store currently accepts orders for a later time. */
  isSchedule: boolean
  /** From the store to the delivery address, in metres. */
  distance?: number
}

interface BusinessLabel {
  label: string
  description?: string
  /** Which kind of time the customer can book with a tap on the label. */
  books?: ScheduleTimeType
}

export type BusinessLine = 'switch' | 'nationwide' | BusinessLabel

export const describeTime = ({ date, timeRange }: ScheduledTime) => `${date}${timeRange}`

const describeWay = (distance?: number) => typeof distance !== 'number' || useAddressStore().isDefaultAddress ? '' : `${formatDistance(distance)} | `

/** Returns what the header shows about the current delivery type, or nothing for a type without a text. */
export function getBusinessLine({ isSchedule, distance }: BusinessLineSettings): BusinessLine | undefined {
  const { deliveryType, isInstantDelivery, hasHalfDayDelivery, scheduledDeliveryTime, scheduledPickupTime } = useDeliveryStore()
  if (isInstantDelivery)
    return isSchedule || scheduledDeliveryTime ? 'switch' : { label: BusinessTypeName.INSTANT_DELIVERY }
  if (deliveryType === DeliveryType.SELF) {
    const time = scheduledPickupTime ? `预约${describeTime(scheduledPickupTime)}到店` : '预约自提时间'
    return { label: '到店自提', description: describeWay(distance) + time, books: ScheduleTimeType.PICKUP }
  }
  if (hasHalfDayDelivery) {
    const description = scheduledDeliveryTime ? `预约${describeTime(scheduledDeliveryTime)}送达` : '预约送达时间'
    return { label: BusinessTypeName.SCHEDULED_DELIVERY, description, books: ScheduleTimeType.DELIVERY }
  }
  if (deliveryType === DeliveryType.NATIONWIDE_DELIVERY)
    return 'nationwide'
}
