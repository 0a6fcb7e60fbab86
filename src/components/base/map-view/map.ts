import type { Numeric } from '@/utils/numeric'
import { numberOr } from '@/utils/numeric'

/** A place in degrees, in the coordinate system of the map provider (gcj02). */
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
  /** The spot of the picture that lies on the point, from 0 to 1; by default the middle of the lower edge. */
  anchor?: { x: number, y: number }
  zIndex?: number
  /** A text above the picture. It appears with a tap on the picture, unless it is always shown. */
  callout?: { content: string, isAlwaysShown?: boolean }
  label?: MapLabel
}

export interface LabelPart {
  text: string
  color?: string
  fontSize?: number
  isBold?: boolean
}

/**
 * Text in a white box. `anchorX` and `anchorY` tell how far its upper left corner is from the marker's point.
 * WeChat draws the whole text in one style.
 */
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

/** The middle and the scale of the map after the customer has moved or zoomed it. */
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

/** The calls that move a map. `HostMap` and the preview's `MapPlane` both have them. */
export interface MapSurface {
  moveTo: (point: MapPoint) => Promise<void>
  fit: (points: MapPoint[], edge: number) => void
}

export const MAX_SCALE = 18

/** Reads coordinates, which the services send as numbers or as text. Returns nothing if one of them is missing. */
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
