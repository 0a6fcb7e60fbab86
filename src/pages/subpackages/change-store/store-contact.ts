import type { StoreRecord } from '@/api/types'
import { readPoint } from '@/components/base/map-view/map'
import { openSystemMap } from '@/platform/phone-apps'

/** The way to the store, on the phone's own map. */
export async function showWayTo({ name, address = '', latitude, longitude }: Pick<StoreRecord, 'name' | 'address' | 'latitude' | 'longitude'>) {
  const point = readPoint(latitude, longitude)
  if (!point)
    throw new Error(`No place of ${name}`)
  await openSystemMap({ ...point, name: `禾岚食品（${name}）`, address })
}
