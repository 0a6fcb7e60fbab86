import type { MapMarker, MapPoint } from './map'

const DOT = `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="60" height="60"><circle cx="30" cy="30" r="30" fill="#266DFF" opacity=".18"/><circle cx="30" cy="30" r="13" fill="#fff"/><circle cx="30" cy="30" r="9" fill="#266DFF"/></svg>`)}`
const SIZE = 30

export const POSITION_ID = -1

/** The phone's own position. */
export function positionMarker({ latitude, longitude }: MapPoint): MapMarker {
  return { id: POSITION_ID, latitude, longitude, iconPath: DOT, width: SIZE, height: SIZE, anchor: { x: 0.5, y: 0.5 } }
}
