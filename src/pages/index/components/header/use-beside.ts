import { computed } from 'vue'
import { useServiceCity } from '@/hooks/use-service-city'
import { useStoreInfo } from '@/hooks/use-store-info'

/** What shares the line with the delivery's words: the store's name and the ways of delivery. */
export function useBeside() {
  const { isServiceCity } = useServiceCity()
  const { store } = useStoreInfo()
  return computed(() => [isServiceCity.value, store.value?.name].join())
}
