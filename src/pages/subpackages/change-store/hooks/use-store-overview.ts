import type { Ref } from 'vue'
import { useQuery } from '@tanstack/vue-query'
import { computed } from 'vue'
import { getStoreOverview } from '@/api'
import { queryClient, tellOnce } from '@/utils/query-client'

/** The services write "none" in many ways. */
const listOf = <Item>(list?: Item[]) => Array.isArray(list) ? list : []

export function useStoreOverview(storeId: Ref<string>) {
  const query = useQuery({
    queryKey: ['/api/store/overview', storeId],
    queryFn: context => getStoreOverview(storeId.value, tellOnce(context)),
    enabled: () => Boolean(storeId.value),
    meta: { sameForAll: true },
  }, queryClient)

  return {
    ...query,
    /** Without a network the request waits for one; the customer should know. */
    isError: computed(() => query.isError.value || query.isPaused.value),
    photos: computed(() => listOf(query.data.value?.store_real_photo).filter(Boolean)),
    /** The corners of the area that it delivers to. */
    fence: computed(() => listOf(query.data.value?.fence)),
  }
}
