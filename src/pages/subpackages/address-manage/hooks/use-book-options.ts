import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { usePageOptions } from '@/utils/page-options'

/** What the address book is opened for. */
export function useBookOptions() {
  const options = usePageOptions()
  const isLoaded = ref(false)
  const fromConfirmOrder = ref(false)
  onLoad(() => {
    fromConfirmOrder.value = Boolean(getCurrentPages().at(-2)?.route?.includes('confirm-order/index'))
    isLoaded.value = true
  })

  return {
    isLoaded,
    /** The settlement keeps its store. */
    fromConfirmOrder,
    /** The customer picks an address; else they keep their book. */
    isSelecting: computed(() => {
      const { change, search, filterNoServiceCity, storeId } = options
      return Boolean(search || filterNoServiceCity || storeId) || (change ?? 'true') === 'true'
    }),
    /** The addresses are told apart by what reaches them: a rider or only parcels. */
    isSplit: computed(() => Boolean(options.delivery)),
    hasSearch: computed(() => options.search === 'true'),
    storeId: computed(() => options.storeId || undefined),
    isFilteredByStore: computed(() => Boolean(options.storeId) || options.filterNoServiceCity === 'true'),
  }
}

export type BookOptions = ReturnType<typeof useBookOptions>
