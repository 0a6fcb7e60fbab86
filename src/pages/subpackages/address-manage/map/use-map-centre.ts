import type { MapPoint, MapRegion } from '@/components/base/map-view/map'
import { onUnmounted, ref, shallowRef } from 'vue'
import { whenThere } from '@/utils/when-there'

interface MapHandle {
  moveTo: (point: MapPoint) => Promise<void>
}

/** The map's centre if the phone's position is unknown. */
export const FALLBACK: MapPoint = { latitude: 24.475241, longitude: 118.189563 }
const MOST_TRIES = 4
const FIRST_PAUSE = 1000
const LONGEST_PAUSE = 30_000
const USUAL_SCALE = 16
const SETTLING_TIME = 1500

/** Keeps track of the point under the map's pin, while the customer or the page moves the map. */
export function useMapCentre() {
  const map = ref<MapHandle>()
  const centre = shallowRef<MapPoint>()
  const scale = ref(USUAL_SCALE)
  /** Where the page has last moved the map to, or undefined if the customer has moved it since. */
  let target: MapPoint | undefined
  let retry: ReturnType<typeof setTimeout> | undefined
  let settling: ReturnType<typeof setTimeout> | undefined

  function setCentre({ latitude, longitude }: MapPoint) {
    // Rounded to about 0.1 metres, so that the cached places of a point are found again.
    const point = { latitude: Number(latitude.toFixed(6)), longitude: Number(longitude.toFixed(6)) }
    if (point.latitude !== centre.value?.latitude || point.longitude !== centre.value?.longitude)
      centre.value = point
  }

  async function tryToMove(handle: MapHandle, point: MapPoint, tries = 1) {
    try {
      await handle.moveTo(point)
    }
    catch (error) {
      console.error('Map not moved', error)
      if (target === point && tries < MOST_TRIES)
        retry = setTimeout(tryToMove, Math.min(FIRST_PAUSE * 2 ** (tries - 1), LONGEST_PAUSE), handle, point, tries + 1)
      return
    }
    if (target !== point)
      return
    setCentre(point)
    clearTimeout(settling)
    settling = setTimeout(() => scale.value = USUAL_SCALE, SETTLING_TIME)
  }

  function moveTo(point: MapPoint) {
    target = point
    clearTimeout(retry)
    whenThere(map, handle => tryToMove(handle, point))
  }

  function followCustomer(region: MapRegion) {
    target = undefined
    clearTimeout(retry)
    clearTimeout(settling)
    scale.value = region.scale
    setCentre(region)
  }

  onUnmounted(() => {
    clearTimeout(retry)
    clearTimeout(settling)
  })

  return { map, centre, scale, setCentre, moveTo, followCustomer }
}
