import { computed } from 'vue'
import { useStoreInfo } from '@/hooks/place/use-store-info'

/** The store that sells the packs: the one that `getNamed` returns, otherwise the one where the customer shops now. */
export function usePackStore(getNamed: () => string | undefined = () => undefined) {
  const { storeId: currentId, deliveryAddress } = useStoreInfo()
  const storeId = computed(() => getNamed() || currentId.value)

  function getPlace() {
    const { city, latitude, longitude } = deliveryAddress.value
    return { city, latitude, longitude, store_id: storeId.value }
  }

  return { storeId, getPlace }
}
