import type { Ref } from 'vue'
import type { LoadPhase } from '@/hooks/page/use-answer'
import { computed } from 'vue'
import { useNearestStore } from '@/hooks/place/use-nearest-store'
import { useStoreInfo } from '@/hooks/place/use-store-info'

/** The store that sells the packs: the one named, else where the customer shops now. */
export function usePackStore(getNamed: () => string | undefined = () => undefined) {
  const { storeId: currentId, deliveryAddress } = useStoreInfo()
  const { isStoreMissing, findStore } = useNearestStore()
  const storeId = computed(() => getNamed() || currentId.value)

  function getPlace() {
    const { city, latitude, longitude } = deliveryAddress.value
    return { city, latitude, longitude, store_id: storeId.value }
  }

  return {
    storeId,
    getPlace,
    /** What there is to see: without a store nothing will come. */
    phaseOf: (state: Ref<LoadPhase>) => computed(() => state.value === 'loading' && !storeId.value && isStoreMissing.value ? 'error' : state.value),
    retry: (reload: () => unknown) => storeId.value ? reload() : findStore(),
  }
}
