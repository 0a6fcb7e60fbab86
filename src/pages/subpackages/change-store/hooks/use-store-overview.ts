import type { Ref } from 'vue'
import { computed } from 'vue'
import { getStoreOverview } from '@/api/store-visit'
import { useAnswer } from '@/hooks/page/use-answer'

export function useStoreOverview(storeId: Ref<string>) {
  const { answer: store, state, reload } = useAnswer({
    queryKey: ['/api/store/overview', storeId],
    ask: options => getStoreOverview(storeId.value, options),
    enabled: () => Boolean(storeId.value),
    sameForAll: true,
  })

  return {
    store,
    state,
    reload,
    photos: computed(() => (store.value?.store_real_photo ?? []).filter(Boolean)),
    /** The corners of the area that the store delivers to. */
    fence: computed(() => store.value?.fence ?? []),
  }
}
