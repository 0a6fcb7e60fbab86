import type { Ref } from 'vue'
import type { MapPoint, MapSurface } from './map'
import { onMounted, watch } from 'vue'

interface Wanted {
  center?: MapPoint
  includePoints: MapPoint[]
  edge: number
}

/** Shows the points that a map is given. A middle that is given at the same time wins, with the map as near as the points need it. */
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

  // Without points the map begins at its middle.
  onMounted(() => wanted.includePoints.length && look(wanted.includePoints, wanted.center))
  watch([() => wanted.includePoints, () => wanted.center], ([points, center], [formerPoints, formerCenter]) =>
    look(points === formerPoints ? [] : points, center === formerCenter ? undefined : center))

  return { moveTo }
}
