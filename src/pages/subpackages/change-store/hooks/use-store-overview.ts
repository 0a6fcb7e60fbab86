import type { Ref } from 'vue'
import { useQuery } from '@tanstack/vue-query'
import { getStoreOverview } from '@/api'
import { queryClient, tellOnce } from '@/utils/query-client'

export function useStoreOverview(storeId: Ref<string>) {
  return useQuery({
    queryKey: ['/api/store/overview', storeId],
    queryFn: context => getStoreOverview(storeId.value, tellOnce(context)),
    enabled: () => Boolean(storeId.value),
    meta: { sameForAll: true },
  }, queryClient)
}
