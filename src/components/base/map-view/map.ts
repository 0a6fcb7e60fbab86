import type { Numeric } from '@/utils/numeric'
import { numberOr } from '@/utils/numeric'

/** Degrees, as the map provider counts them (gcj02). */
export interface MapPoint {
  latitude: number
  longitude: number
}

/** A picture at a point; sizes are device pixels. */
export interface MapMarker extends MapPoint {
  id: number
  iconPath: string
  width: number
  height: number
  /** The place in the picture that stands on the point, from 0 to 1; by default the middle of its lower edge. */
  anchor?: { x: number, y: number }
  zIndex?: number
  /** A line above the picture; unless it always shows, a tap on the picture shows it. */
  callout?: { content: string, isAlwaysShown?: boolean }
  label?: MapLabel
}

export interface LabelPart {
  text: string
  color?: string
  fontSize?: number
  isBold?: boolean
}

/** A white box whose upper left corner stands off the marker's point. WeChat draws all of it in one style. */
export interface MapLabel {
  lines: LabelPart[][]
  anchorX: number
  anchorY: number
}

export interface MapPolygon {
  points: MapPoint[]
  strokeWidth: number
  strokeColor: string
  fillColor: string
}

export interface MapLine {
  points: MapPoint[]
  color: string
  width: number
}

/** What the customer's own move or zoom left in view. */
export interface MapRegion extends MapPoint {
  scale: number
}

export interface MapContent {
  markers: MapMarker[]
  polygons: MapPolygon[]
  lines: MapLine[]
}

/** Where a map stands before anything moves it. */
export interface MapStart {
  start: MapPoint
  scale: number
  minScale: number
}

export interface MapEmit {
  (event: 'markerTap', id: number): void
  (event: 'regionChange', region: MapRegion): void
}

/** What draws a map: the host's own element, or the preview's plane. */
export interface MapSurface {
  moveTo: (point: MapPoint) => Promise<void>
  fit: (points: MapPoint[], edge: number) => void
}

export const MAX_SCALE = 18

/** The services write coordinates as numbers or as text, and some not at all. */
export function readPoint(latitude: Numeric, longitude: Numeric): MapPoint | undefined {
  const point = { latitude: numberOr(Number.NaN, latitude), longitude: numberOr(Number.NaN, longitude) }
  return Number.isNaN(point.latitude + point.longitude) ? undefined : point
}

/** The middle of the area that holds all points. */
export function middleOf(points: MapPoint[]): MapPoint | undefined {
  if (!points.length)
    return
  const middle = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2
  return {
    latitude: middle(points.map(({ latitude }) => latitude)),
    longitude: middle(points.map(({ longitude }) => longitude)),
  }
}
