import { computed } from 'vue'
import { useStoreInfo } from './use-store-info'

const HOME_CITY = '厦门市'

/** The city that the customer shops in. */
export function useCurrentCity() {
  const { deliveryAddress, location } = useStoreInfo()
  return computed(() => deliveryAddress.value?.city ?? location.value?.city ?? HOME_CITY)
}
