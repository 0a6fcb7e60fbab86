import type { Query } from '@tanstack/vue-query'
import { delay } from 'es-toolkit'
import { nextTick } from 'vue'
import { USER_CENTRE_TAB } from '@/constants/common'
import { queryClient } from '@/utils/query-client'
import { useAddressStore } from './modules/address'
import { useAppendOrderStore } from './modules/append-order'
import { useCartStore } from './modules/cart'
import { useLocationStore } from './modules/location'
import { useStoreStore } from './modules/store'
import { useTipStore } from './modules/tip'
import { trackEvent } from './track-event'

/** What the rest of the app forgets or looks up anew when the login changes. The order counts. */

/** On a bad network the new data may take minutes; the login page must not stay open for them. */
const LONGEST_WAIT = 3000

export async function followLogin(loginType: string) {
  refreshLocation()
  useAddressStore().clearDeliveryAddress()
  if (!useStoreStore().isFromScene)
    useStoreStore().clearStore()
  trackEvent('mp_zava_login_result', { login_type: loginType })
  await nextTick()
  await Promise.race([resetQueries(), delay(LONGEST_WAIT)])
}

/** The login got its member; place and store stay as they are. */
export async function followBinding(event: string, fields?: { login_type: string }) {
  trackEvent(event, fields)
  await nextTick()
  resetQueries()
}

export async function followRefresh() {
  await nextTick()
  // What is being fetched waited for the new token: it needs no second call.
  queryClient.refetchQueries({}, { cancelRefetch: false }).catch(console.error)
}

export function forgetCustomer() {
  refreshLocation()
  useCartStore().clearCartNum()
  useAddressStore().clearDeliveryAddress()
  useTipStore().$reset()
  useAppendOrderStore().reset()
  // The host refuses while no tab page is on top.
  uni.hideTabBarRedDot({ index: USER_CENTRE_TAB, fail: () => {} })
}

export async function followLogout() {
  trackEvent('mp_zava_exit')
  await nextTick()
  resetQueries()
}

function refreshLocation() {
  useLocationStore().updateLocation().catch(console.error)
}

/**
 * A screen that cannot load its data again shows that itself. Who waits for a place or a store goes on waiting:
 * the answer is the same for every customer.
 */
function resetQueries() {
  const isAwaited = ({ meta, state }: Query) => meta?.sameForAll && state.fetchStatus !== 'idle'
  return queryClient.resetQueries({ predicate: query => !isAwaited(query) }).catch(console.error)
}
