import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'
import { useUserStore } from './modules/user'

export const GUEST = 'guest'

/** Who uses the app. */
export function getCustomer() {
  const { isLogin, userInfo } = useUserStore()
  return isLogin ? userInfo?.id ?? 'no member' : GUEST
}

/** Tells later whether another member has logged in meanwhile; the end of a login alone makes nobody else. */
export function watchForOther() {
  const customer = getCustomer()
  return () => ![customer, GUEST].includes(getCustomer())
}

/** Who shops where, and how. */
export function getShoppingContext() {
  return [getCustomer(), useStoreStore().storeId, useDeliveryStore().deliveryType].join()
}

/** For what looks for a store: tells later whether the customer has picked one meanwhile, which then holds. */
export function watchForPick() {
  const stores = useStoreStore()
  const former = stores.store
  return () => (stores.isChangedByUser || stores.isFromScene) && stores.store !== former
}
