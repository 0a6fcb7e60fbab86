import type { UseQueryReturnType } from '@tanstack/vue-query'
import { computed } from 'vue'
import { useNearestStore } from './use-nearest-store'
import { useStoreInfo } from './use-store-info'

type Query = Pick<UseQueryReturnType<unknown, Error>, 'isLoading' | 'isError' | 'refetch'>

/** How far a page is that shows what the current store answers, and has to find that store first if there is none. */
export function useStoreQuery({ isLoading, isError, refetch }: Query) {
  const { storeId } = useStoreInfo()
  const { isStoreMissing, findStore } = useNearestStore()

  return {
    isLoading: computed(() => storeId.value ? isLoading.value : !isStoreMissing.value),
    isError: computed(() => isError.value || isStoreMissing.value),
    retry: () => storeId.value ? refetch() : findStore(),
  }
}
