import type { Ref } from 'vue'
import type { MapPoint, MapSurface } from './map'
import { onMounted, watch } from 'vue'

interface Wanted {
  center?: MapPoint
  includePoints: MapPoint[]
  edge: number
}

/**
 * Moves a map to the points or the middle that it is given. If it gets both at once, the points decide the scale, and
 * `center` the middle.
 */
export function useMapCamera(wanted: Readonly<Wanted>, surface: Ref<MapSurface | undefined>) {
  /** Brings a point into the middle; rejects when the phone can't. */
  async function moveTo(point: MapPoint) {
    await surface.value?.moveTo(point)
  }

  function look(points: MapPoint[], center?: MapPoint) {
    if (points.length)
      surface.value?.fit(points, wanted.edge)
    if (center)
      moveTo(center).catch(error => console.error('map moveTo', error))
  }

  // Without points, nothing has to move: the map begins at `center`.
  onMounted(() => wanted.includePoints.length && look(wanted.includePoints, wanted.center))
  watch([() => wanted.includePoints, () => wanted.center], ([points, center], [formerPoints, formerCenter]) =>
    look(points === formerPoints ? [] : points, center === formerCenter ? undefined : center))

  return { moveTo }
}
