import { storeToRefs } from 'pinia'
import { computed, watch } from 'vue'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { useLocationWait } from '@/hooks/place/use-location-wait'
import { useAddressStore } from '@/store/modules/address'
import { useStoreStore } from '@/store/modules/store'

/**
 * Finds a store for who comes to the page without one, as after a login, once it is known where the phone is.
 * A place that is found later leads to its own store.
 */
export function useNearestStore() {
  const { fetchNearestStore } = useAddressStore()
  const { storeLoading } = storeToRefs(useAddressStore())
  const { storeId } = storeToRefs(useStoreStore())
  const isPageShown = usePageShown()

  const canSearch = useLocationWait()
  const needsStore = computed(() => isPageShown.value && !storeId.value && canSearch.value)
  watch(needsStore, needed => needed && fetchNearestStore(), { immediate: true })

  return {
    /** The search is over and found none: the shopper may try again. */
    isStoreMissing: computed(() => !storeId.value && canSearch.value && !storeLoading.value),
    findStore: () => fetchNearestStore(),
  }
}
