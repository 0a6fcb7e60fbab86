import type { MapPoint } from './map'
import { MAX_SCALE, middleOf } from './map'

/** A place on a square map of the whole world, whose sides are 1 long. */
export interface PlanePoint {
  x: number
  y: number
}

/** What the preview's map shows: the place in its middle, and the scale. */
export interface Camera extends PlanePoint {
  scale: number
}

export interface Size {
  width: number
  height: number
}

const TILE = 256

/** The side of the map of the whole world, in pixels. */
export const worldSize = (scale: number) => TILE * 2 ** scale

export function toPlane({ latitude, longitude }: MapPoint): PlanePoint {
  const sine = Math.sin(latitude * Math.PI / 180)
  return { x: longitude / 360 + 0.5, y: 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI) }
}

export function toPoint({ x, y }: PlanePoint): MapPoint {
  return {
    latitude: 360 / Math.PI * Math.atan(Math.exp((0.5 - y) * 2 * Math.PI)) - 90,
    longitude: (x - 0.5) * 360,
  }
}

/** Finds the middle and the largest scale that show all points, at least `edge` pixels away from the map's edges. */
export function fitCamera(points: MapPoint[], { width, height }: Size, minScale: number, edge: number): Camera | undefined {
  const middle = middleOf(points)
  if (!middle)
    return
  const places = points.map(toPlane)
  const span = (values: number[]) => Math.max(...values) - Math.min(...values)
  const room = Math.min(
    (width - 2 * edge) / span(places.map(({ x }) => x)),
    (height - 2 * edge) / span(places.map(({ y }) => y)),
  )
  const scale = Math.floor(Math.log2(Math.max(room, 1) / TILE))
  return { ...toPlane(middle), scale: Math.min(Math.max(scale, minScale), MAX_SCALE) }
}
