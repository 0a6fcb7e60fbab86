import type { Ref } from 'vue'
import type { MapPoi } from '@/api/places'
import { computed } from 'vue'
import { getNextPlacePage, searchPlaces } from '@/api/places'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useLocationStore } from '@/store/modules/location'

const DEFAULT_CITY = '厦门市'

/** Finds the places in a city that match the keyword. If the phone's position is known, the nearest come first. */
export function usePlaceSearch(keyword: Ref<string>, chosenCity: Ref<string>) {
  const place = useLocationStore()
  const city = computed(() => chosenCity.value || DEFAULT_CITY)
  const location = computed(() => place.location && { latitude: place.location.latitude, longitude: place.location.longitude })

  return usePagedList<MapPoi, { count: number }>({
    queryKey: () => ['/api/address/search', { searchInput: keyword.value, city: city.value, location: location.value }],
    // No toast, because the list itself shows the failure.
    fetchPage: page => searchPlaces({ keyword: keyword.value, city: city.value, ...location.value, page }, { showError: false }),
    getNextPage: getNextPlacePage,
    enabled: () => Boolean(keyword.value),
    staleTime: Infinity,
    gcTime: Infinity,
  })
}
