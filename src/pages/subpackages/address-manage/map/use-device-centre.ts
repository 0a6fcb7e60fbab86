import type { MapPoint } from '@/components/base/map-view/map'
import { ref } from 'vue'
import { useLocationStore } from '@/store/modules/location'
import { FALLBACK } from './use-map-centre'

/** Brings the place where the phone is under the pin. */
export function useDeviceCentre(moveTo: (point: MapPoint) => void) {
  const place = useLocationStore()
  const isLocating = ref(false)

  async function locate() {
    isLocating.value = true
    try {
      moveTo(await place.getLocation())
      if (!place.location)
        place.updateLocation().catch(() => {})
    }
    catch {
      moveTo(FALLBACK)
    }
    isLocating.value = false
  }

  return { isLocating, locate }
}
