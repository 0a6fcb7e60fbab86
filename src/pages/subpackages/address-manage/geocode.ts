import type { DevicePosition } from '@/platform/location'
import { fetchReverseGeocode } from '@/api/location'
import { settings } from '@/constants/settings'

/** The query for the city and district at a point, whose answer never gets out of date. */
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
