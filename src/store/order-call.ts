import type { Numeric } from '@/utils/numeric'
import { useAddressStore } from './modules/address'
import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'

/** The fields of a request for an order. They include the current address, store and delivery type. */
export function describeOrderCall(orderId: Numeric, orderType: number) {
  return {
    order_id: String(orderId ?? ''),
    order_type: orderType,
    address_id: String(useAddressStore().deliveryAddress.id ?? ''),
    store_id: useStoreStore().storeId,
    delivery_type: useDeliveryStore().deliveryType,
  }
}
