import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { isConfirmOrderPage } from '@/utils/current-page'
import { usePageOptions } from '@/utils/page-options'

/** What the address book is opened for. */
export function useBookOptions() {
  const options = usePageOptions()
  const isLoaded = ref(false)
  const fromConfirmOrder = ref(false)
  onLoad(() => {
    fromConfirmOrder.value = isConfirmOrderPage(getCurrentPages().at(-2))
    isLoaded.value = true
  })

  return {
    isLoaded,
    /** The page that confirms an order has opened the address book: a picked address doesn't change the store. */
    fromConfirmOrder,
    /** The customer has come to pick a delivery address. Otherwise, they only manage their addresses. */
    isSelecting: computed(() => {
      const { change, search, filterNoServiceCity, storeId } = options
      return Boolean(search || filterNoServiceCity || storeId) || (change ?? 'true') === 'true'
    }),
    /** The addresses are divided into those that a rider reaches and those for parcels only. */
    isSplit: computed(() => Boolean(options.delivery)),
    hasSearch: computed(() => options.search === 'true'),
    storeId: computed(() => options.storeId || undefined),
    isFilteredByStore: computed(() => Boolean(options.storeId) || options.filterNoServiceCity === 'true'),
  }
}

export type BookOptions = ReturnType<typeof useBookOptions>
