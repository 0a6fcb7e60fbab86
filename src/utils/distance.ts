import type { Numeric } from './numeric'
import { toDecimal } from './numeric'

const EARTH_DIAMETER = 12_742_000

const radians = (degrees: number) => degrees * Math.PI / 180

/** Metres between two positions given in degrees. */
export function getDistance(latitude1: number, longitude1: number, latitude2: number, longitude2: number): number {
  const h = Math.sin(radians(latitude2 - latitude1) / 2) ** 2
    + Math.cos(radians(latitude1)) * Math.cos(radians(latitude2)) * Math.sin(radians(longitude2 - longitude1) / 2) ** 2
  return EARTH_DIAMETER * Math.asin(Math.sqrt(h))
}

/** "1.5km" for 1500 metres. */
export const formatDistance = (metres: Numeric) => `${toDecimal(metres).div(1000).toDecimalPlaces(2)}km`
