import type { HomeAddress, IndexData } from '@/api/home'
import { getCityName } from '@/api/location'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useStoreStore } from '@/store/modules/store'
import { getCustomer } from '@/store/shopping-context'
import { trackEvent } from '@/store/track-event'
import { stillWanted } from '@/utils/late-answers'
import { toNumber } from '@/utils/numeric'

/** The `address_id` of a position that is not a saved address. */
const UNSAVED = '0'

/**
 * For a customer without a store: takes over the store that the service has found, and also the address unless the
 * customer has chosen one.
 */
export async function adoptHome({ store, address }: IndexData) {
  if (store) {
    useStoreStore().setCurrentStore(store)
    // Another page may be searching for a store, because this answer was late.
    useAddressStore().stopStoreSearch()
  }
  // The service may have found a saved address nearby, but the customer has chosen theirs.
  if (useAddressStore().isUserOperated)
    return
  if (address)
    return adoptAddress(address)
  const { deliveryAddress, clearDeliveryAddress } = useAddressStore()
  clearDeliveryAddress()
  trackEvent('index_clear_address_from_index', { order_extra: JSON.stringify(deliveryAddress) })
}

async function adoptAddress(address: HomeAddress) {
  const { deliveryAddress, setDeliveryAddress } = useAddressStore()
  const latitude = toNumber(address.latitude)
  const longitude = toNumber(address.longitude)
  if (address.address_id === UNSAVED) {
    if (latitude !== deliveryAddress.latitude || longitude !== deliveryAddress.longitude)
      await deliverToPosition(address, { latitude, longitude })
    return
  }
  if (deliveryAddress.id === address.address_id)
    return
  await setDeliveryAddress(address, { storeSearchEnable: false })
  trackEvent('index_set_address_from_index', { order_extra: JSON.stringify(address) })
}

async function deliverToPosition({ name, province, district }: HomeAddress, position: { latitude: number, longitude: number }) {
  const isWanted = stillWanted(getCustomer, () => useAddressStore().deliveryAddress)
  const { address_component, pois, address } = await useLocationStore().reverseGeocoder(position)
  if (!isWanted())
    return
  await useAddressStore().setDeliveryAddressWithLocation({
    ...position,
    province,
    district: district || '',
    city: getCityName(address_component),
    address: name || pois?.[0]?.title || address || '未知地址',
  }, { storeSearchEnable: false })
}
