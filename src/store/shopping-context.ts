import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'
import { useUserStore } from './modules/user'

/** Who shops where, and how: an answer is of use only while this is the same as when it was asked for. */
export function getShoppingContext() {
  const { isLogin, userInfo } = useUserStore()
  return [isLogin, userInfo?.id, useStoreStore().storeId, useDeliveryStore().deliveryType].join()
}
