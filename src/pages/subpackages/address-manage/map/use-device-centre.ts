import type { MapPoint } from '@/components/base/map-view/map'
import { ref } from 'vue'
import { useLocationStore } from '@/store/modules/location'

interface Map {
  moveTo: (point: MapPoint) => void
  moveToFallback: () => void
}

/** Brings the place where the phone is under the pin. */
export function useDeviceCentre({ moveTo, moveToFallback }: Map) {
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
      moveToFallback()
    }
    isLocating.value = false
  }

  return { isLocating, locate }
}
