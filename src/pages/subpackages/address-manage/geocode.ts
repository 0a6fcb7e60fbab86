import type { DevicePosition } from '@/platform/location'
import { fetchReverseGeocode } from '@/api/location'
import { settings } from '@/constants/settings'

/** The query for the city and district at a point; the answer holds for good. */
export function cityQuery({ latitude, longitude }: DevicePosition) {
  const point = { latitude, longitude }
  return {
    queryKey: [settings.geocoderUrl, point],
    queryFn: () => fetchReverseGeocode(point),
    staleTime: Infinity,
    gcTime: Infinity,
    meta: { sameForAll: true },
  }
}
