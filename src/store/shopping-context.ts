import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'
import { useUserStore } from './modules/user'

export const GUEST = 'guest'

/** Identifies the current customer: the member's id, 'no member' for a login without one, or `GUEST`. */
export function getCustomer() {
  const { isLogin, userInfo } = useUserStore()
  return isLogin ? userInfo?.id ?? 'no member' : GUEST
}

/** Returns a function that tells whether another customer has logged in since. A logout alone doesn't count. */
export function watchForOther() {
  const customer = getCustomer()
  return () => ![customer, GUEST].includes(getCustomer())
}

/** Identifies the current customer, store and delivery type together. */
export function getShoppingContext() {
  return [getCustomer(), useStoreStore().storeId, useDeliveryStore().deliveryType].join()
}

/**
 * For a search for a store. Returns a function that tells whether the customer has picked a store or scanned its code
 * since: the search must not replace that store.
 */
export function watchForPick() {
  const stores = useStoreStore()
  const former = stores.store
  return () => (stores.isChangedByUser || stores.isFromScene) && stores.store !== former
}
