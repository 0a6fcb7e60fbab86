import { storeToRefs } from 'pinia'
import { computed, watch } from 'vue'
import { usePageShown } from '@/hooks/use-page-shown'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useStoreStore } from '@/store/modules/store'

/** Finds a store for who comes to the page without one, as after a login, once it is known where the phone is. */
export function useNearestStore() {
  const { fetchNearestStore } = useAddressStore()
  const { storeId } = storeToRefs(useStoreStore())
  const { locationFinished } = storeToRefs(useLocationStore())
  const isPageShown = usePageShown()

  const needsStore = computed(() => isPageShown.value && locationFinished.value && !storeId.value)
  watch(needsStore, needed => needed && fetchNearestStore(), { immediate: true })
}
