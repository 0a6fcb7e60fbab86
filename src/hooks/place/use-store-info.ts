import type { ShopFields, StoreRecord } from '@/api/types'
import { storeToRefs } from 'pinia'
import { useAddressStore } from '@/store/modules/address'
import { useDeliveryStore } from '@/store/modules/delivery'
import { useLocationStore } from '@/store/modules/location'
import { useStoreStore } from '@/store/modules/store'

/** The customer's store, delivery type and address as refs, and functions that change them. */
export function useStoreInfo() {
  const stores = useStoreStore()
  const delivery = useDeliveryStore()
  const { store, storeId, companyId } = storeToRefs(stores)
  const { deliveryType, deliveryTypeList, hasHalfDayDelivery, businessTypeName, scheduledDeliveryTime } = storeToRefs(delivery)
  const { location } = storeToRefs(useLocationStore())
  const { deliveryAddress, storeLoading } = storeToRefs(useAddressStore())

  /** Returns the fields that requests about goods need. */
  function getShopFields(): ShopFields {
    const { city, latitude, longitude } = deliveryAddress.value
    return { store_id: storeId.value, delivery_type: deliveryType.value, city, latitude, longitude }
  }

  return {
    store,
    storeId,
    companyId,
    deliveryType,
    deliveryTypeList,
    hasHalfDayDelivery,
    businessTypeName,
    scheduledDeliveryTime,
    location,
    deliveryAddress,
    storeLoading,
    getShopFields,
    setCurrentStore: (record: StoreRecord) => stores.setCurrentStore(record),
    setDeliveryTypeList: delivery.setDeliveryTypeList,
  }
}
