import { storeToRefs } from 'pinia'
import { computed, onUnmounted, ref, watch } from 'vue'
import { usePageShown } from '@/hooks/use-page-shown'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useStoreStore } from '@/store/modules/store'

/** Without a signal the phone may look for its place for more than a minute. */
const LONGEST_WAIT = 3000

/**
 * Finds a store for who comes to the page without one, as after a login, once it is known where the phone is.
 * A place that is found later leads to its own store.
 */
export function useNearestStore() {
  const { fetchNearestStore } = useAddressStore()
  const { storeLoading } = storeToRefs(useAddressStore())
  const { storeId } = storeToRefs(useStoreStore())
  const { locationFinished } = storeToRefs(useLocationStore())
  const isPageShown = usePageShown()

  const hasWaited = ref(false)
  const timer = setTimeout(() => hasWaited.value = true, LONGEST_WAIT)
  onUnmounted(() => clearTimeout(timer))

  const canSearch = computed(() => locationFinished.value || hasWaited.value)
  const needsStore = computed(() => isPageShown.value && !storeId.value && canSearch.value)
  watch(needsStore, needed => needed && fetchNearestStore(), { immediate: true })

  return {
    /** The search is over and found none: the shopper may try again. */
    isStoreMissing: computed(() => !storeId.value && canSearch.value && !storeLoading.value),
    findStore: () => fetchNearestStore(),
  }
}
