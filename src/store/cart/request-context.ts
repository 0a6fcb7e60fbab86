import type { CartRequestContext } from '@/api/cart-lines'
import { useAddressStore } from '../modules/address'
import { useAppendOrderStore } from '../modules/append-order'
import { useDeliveryStore } from '../modules/delivery'
import { useLocationStore } from '../modules/location'
import { useStoreStore } from '../modules/store'

/** The fields that most cart requests share, such as the store and the address, with their current values. */
export function getCartContext() {
  const { latitude, longitude, id = '' } = useAddressStore().deliveryAddress
  const { deliveryType, deliveryTypeList } = useDeliveryStore()
  return {
    store_id: useStoreStore().storeId,
    delivery_type: deliveryType,
    latitude: latitude || 0,
    longitude: longitude || 0,
    address_id: id,
    add_order_id: useAppendOrderStore().appendOrderId,
    delivery_type_ids: deliveryTypeList.map(({ delivery_type }) => Number(delivery_type)),
    location_district: useLocationStore().location?.district ?? '',
  } satisfies CartRequestContext
}
