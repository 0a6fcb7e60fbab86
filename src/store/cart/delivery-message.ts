import type { Numeric } from '@/utils/numeric'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType } from '@/constants/goods'
import { isSet } from '@/utils/numeric'
import { useDeliveryStore } from '../modules/delivery'

/** The text that asks the customer to choose a delivery or pickup time for pre-sale goods. */
export function getDeliveryMessage(kind?: BookDeliveryType, isCollected?: Numeric | boolean) {
  switch (kind) {
    case BookDeliveryType.DELIVERY_AND_STORE_PICKUP:
      return useDeliveryStore().deliveryType === DeliveryType.SELF || isSet(isCollected) ? '请选择自提时间' : '请选择配送时间'
    case BookDeliveryType.EXPRESS_DELIVERY:
    case BookDeliveryType.LOCAL_DELIVERY:
      return '请选择配送时间'
    case BookDeliveryType.STORE_PICKUP_ONLY:
      return '请选择自提时间'
    default:
      return '请选择时间'
  }
}
