import type { Numeric } from '@/utils/numeric'
import { toNumber } from '@/utils/numeric'
import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'
import { useUserStore } from './modules/user'

/** What every call about a goods of the points shop names it by. */
export function describePointsItem(items_id: Numeric) {
  return { store_id: useStoreStore().storeId, delivery_type: useDeliveryStore().deliveryType, items_id }
}

/** Shows the customer's new points at once, without asking for them. */
export function changePoints(difference: number) {
  const { userInfo, updateScore } = useUserStore()
  updateScore(toNumber(userInfo?.score) + difference)
}
