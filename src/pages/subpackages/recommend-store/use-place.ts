import type { MapPoi } from '@/api/places'
import { shallowRef } from 'vue'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { openPage } from '@/utils/navigation'
import { numberOr } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'

export interface Place {
  title: string
  address: string
  city: string
  latitude: number
  longitude: number
}

export const DEFAULT_OPEN_STORE_PLACE: Place = { title: '厦门市', address: '厦门市', city: '厦门市', latitude: 24.479627, longitude: 118.08891 }

/** The recommended place: where the phone is when the page opens, then what the customer picks on the map. */
export function usePlace() {
  const location = useStoreInfo().location.value
  const { title, address, city, latitude, longitude } = DEFAULT_OPEN_STORE_PLACE
  const place = shallowRef<Place>({
    title: location?.address || title,
    address: location?.address || address,
    city: location?.city || city,
    latitude: numberOr(latitude, location?.latitude),
    longitude: numberOr(longitude, location?.longitude),
  })

  function choosePlace() {
    const { latitude, longitude, city } = place.value
    const start = latitude && longitude ? { latitude, longitude, city } : {}
    openPage<{ click: MapPoi }>(pageUrl('/pages/subpackages/address-manage/map/index', start), {
      click: ({ title, address, ad_info, location: { lat, lng } }) =>
        place.value = { title, address, city: ad_info?.city ?? '', latitude: Number(lat), longitude: Number(lng) },
    })
  }

  return { place, choosePlace }
}
