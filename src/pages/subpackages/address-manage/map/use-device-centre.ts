import type { Ref } from 'vue'
import type { MapPoint } from '@/components/base/map-view/map'
import { ref } from 'vue'
import { useLocationStore } from '@/store/modules/location'
import { newestWanted } from '@/utils/late-answers'
import { FALLBACK } from './use-map-centre'

/** Moves the map to where the phone is, or to `FALLBACK` if that is unknown, unless the map has moved meanwhile. */
export function useDeviceCentre(centre: Ref<MapPoint | undefined>, moveTo: (point: MapPoint) => void) {
  const place = useLocationStore()
  const start = newestWanted(() => centre.value)
  const isLocating = ref(false)

  async function locate() {
    const isWanted = start()
    isLocating.value = true
    const position = await place.getLocation().catch(() => undefined)
    isLocating.value = false
    if (isWanted())
      moveTo(position ?? FALLBACK)
    if (position && !place.location)
      place.updateLocation().catch(() => {})
  }

  return { isLocating, locate }
}
