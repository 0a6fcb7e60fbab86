import type { Numeric } from '@/utils/numeric'
import { readPoint } from '@/components/base/map-view/map'
import { openSystemMap } from '@/platform/phone-apps'

interface LocatedStore {
  name: string
  address?: string
  latitude?: Numeric
  longitude?: Numeric
}

/** Shows the store on the phone's own map, which can also show the way there. */
export async function showWayTo({ name, address = '', latitude, longitude }: LocatedStore) {
  const point = readPoint(latitude, longitude)
  if (!point)
    throw new Error(`No place of ${name}`)
  await openSystemMap({ ...point, name: `禾岚食品（${name}）`, address })
}
