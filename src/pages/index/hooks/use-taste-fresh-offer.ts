import type { QueryFunctionContext } from '@tanstack/vue-query'
import type { IndexData } from '@/api/home'
import { useQuery } from '@tanstack/vue-query'
import { storeToRefs } from 'pinia'
import { computed, watch } from 'vue'
import { getTasteFresh } from '@/api/home'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { queryClient, tellOnce } from '@/utils/query-client'
import { HomeQuestion } from './home-questions'

interface Home {
  /** Returns the current home data, or nothing while there is only earlier data. */
  getAnswer: () => IndexData | undefined
  getShown: () => IndexData | undefined
  refetch: () => unknown
}

/** The goods that the customer can try at a lower price, with how many of each are in the cart. */
export function useTasteFreshOffer({ getAnswer, getShown, refetch }: Home) {
  const { storeId, deliveryType } = useStoreInfo()
  const { isLogin } = storeToRefs(useUserStore())
  const { data } = useQuery(computed(() => ({
    queryKey: [HomeQuestion.TASTE_FRESH, { storeId: storeId.value, deliveryType: deliveryType.value }],
    queryFn: async (context: QueryFunctionContext) =>
      await getTasteFresh({ store_id: storeId.value, delivery_type: deliveryType.value }, tellOnce(context)) ?? null,
    enabled: isLogin.value && Boolean(storeId.value && getAnswer()?.taste_fresh),
    refetchOnWindowFocus: false,
  })), queryClient)

  // An offer without goods is used up, but the home data still contains it.
  watch(data, offer => offer?.goods_list?.length === 0 && refetch())

  return computed(() => {
    const ofHome = getShown()?.taste_fresh
    // When the home data has no offer, `data` is not loaded again, and may be out of date.
    return ofHome ? [data.value, ofHome].find(offer => offer?.goods_list?.length) ?? undefined : undefined
  })
}
