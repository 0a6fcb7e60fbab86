import type { CartData } from '@/api/cart-data'
import type { CheckBody } from '@/api/cart-lines'
import { AT_ONCE } from '@/constants/delivery'
import { getToday } from '@/utils/booked-day'
import { toNumber } from '@/utils/numeric'
import { useAddressStore } from '../modules/address'
import { useDeliveryStore } from '../modules/delivery'
import { useLocationStore } from '../modules/location'
import { useStateGridStore } from '../modules/state-grid'
import { useUserStore } from '../modules/user'
import { settledLines, toCheckItem } from './lines'
import { getCartContext } from './request-context'
import { readSeenPrices } from './seen-prices'

/** Builds the settlement request. Its `list` is empty if no chosen line can be ordered. */
export function composeCheck(cart: CartData, nationwideConfirm: 0 | 1): CheckBody {
  const { delivery_type_ids, ...context } = getCartContext()
  const { userInfo } = useUserStore()
  const { location } = useLocationStore()
  return {
    ...context,
    list: settledLines(cart).map(toCheckItem),
    is_deliverable: cart.store.is_deliverable || 0,
    locate_latitude: location?.latitude ?? 0,
    locate_longitude: location?.longitude ?? 0,
    member_id: toNumber(userInfo?.id),
    member_mobile: userInfo?.mobile ?? '',
    confirm_cart_id: readSeenPrices(),
    is_bind_third: useStateGridStore().fromStateGrid ? 1 : 0,
    city: useAddressStore().deliveryAddress.city || '',
    nationwide_confirm: nationwideConfirm,
    ...describeTime(),
  }
}

function describeTime(): Pick<CheckBody, 'advance_time' | 'is_nextday_advance'> {
  const { scheduledDeliveryTime } = useDeliveryStore()
  if (!scheduledDeliveryTime)
    return {}
  const { timeRange, canonicalDate } = scheduledDeliveryTime
  return {
    advance_time: timeRange === AT_ONCE ? '' : timeRange,
    is_nextday_advance: canonicalDate === getToday() ? 0 : 1,
  }
}
