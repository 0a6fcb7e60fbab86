import type { UseQueryReturnType } from '@tanstack/vue-query'
import { computed } from 'vue'
import { useNearestStore } from './use-nearest-store'
import { useStoreInfo } from './use-store-info'

type Query = Pick<UseQueryReturnType<unknown, Error>, 'isPending' | 'fetchStatus' | 'isError' | 'refetch'>

/** How far a page is that shows what the current store answers, and has to find that store first if there is none. */
export function useStoreQuery({ isPending, fetchStatus, isError, refetch }: Query) {
  const { storeId } = useStoreInfo()
  const { isStoreMissing, findStore } = useNearestStore()
  /** Without a network the request waits for one; the customer should know. */
  const isWaiting = computed(() => isPending.value && fetchStatus.value === 'paused')

  return {
    isLoading: computed(() => storeId.value ? isPending.value && fetchStatus.value === 'fetching' : !isStoreMissing.value),
    isError: computed(() => isError.value || isWaiting.value || isStoreMissing.value),
    retry: () => storeId.value ? refetch() : findStore(),
  }
}
