import type { Ref } from 'vue'
import type { MapPoint } from '@/components/base/map-view/map'
import { keepPreviousData, useQuery } from '@tanstack/vue-query'
import { computed, ref, watch } from 'vue'
import { queryClient } from '@/utils/query-client'
import { cityQuery } from '../geocode'

/** The city around the map's centre. */
export function useCityName(centre: Ref<MapPoint | undefined>) {
  const cityName = ref('')

  const { data, isLoading } = useQuery(computed(() => ({
    ...cityQuery(centre.value ?? { latitude: 0, longitude: 0 }),
    enabled: Boolean(centre.value),
    placeholderData: keepPreviousData,
  })), queryClient)
  watch(data, (place) => {
    if (place)
      cityName.value = place.ad_info.city
  })

  return { cityName, isNaming: isLoading }
}
