import type { QueryFunctionContext } from '@tanstack/vue-query'
import { useQuery } from '@tanstack/vue-query'
import { storeToRefs } from 'pinia'
import { computed } from 'vue'
import { getOrdersInProgress } from '@/api/home'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useUserStore } from '@/store/modules/user'
import { queryClient, tellOnce } from '@/utils/query-client'
import { HomeQuestion } from './home-questions'

/** The member's orders in progress. Empty while they add goods to a paid order, because that has its own button. */
export function useOrdersInProgress() {
  const { isMember } = storeToRefs(useUserStore())
  const { data } = useQuery(computed(() => ({
    queryKey: [HomeQuestion.ORDERS],
    queryFn: (context: QueryFunctionContext) => getOrdersInProgress(tellOnce(context)),
    enabled: isMember.value,
    meta: { isOwn: true },
    refetchOnWindowFocus: false,
  })), queryClient)
  return computed(() => isMember.value && !useAppendOrderStore().appendOrderId ? data.value ?? [] : [])
}
