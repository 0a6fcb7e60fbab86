import type { CallContext } from '../core'
import type { Goods } from '../data/goods'
import { Business } from '../data/goods'
import { Mode } from '../data/stores'

/** Who looks at the goods, in which store and for which way of delivery. */
export interface Viewer extends Pick<CallContext, 'chain' | 'headers' | 'member'> {
  storeId: string
  mode: number
}

/** The fields of a call that name the store and the way of delivery. */
export interface ViewFields {
  store_id: number | string
  delivery_type?: number
}

export function viewerOf({ chain, headers, member }: CallContext, { store_id, delivery_type = Mode.Instant }: ViewFields): Viewer {
  return { chain, headers, member, storeId: String(store_id), mode: Number(delivery_type) }
}

/** Whether the viewer can buy the goods. Nationwide delivery is only for goods that keep long enough for a parcel. */
export function isSold({ business }: Goods, { mode }: Viewer) {
  return mode !== Mode.Nationwide || business === Business.Nationwide || business === Business.InstantAndNationwide
}

/** How the goods is sold to this viewer. If it is sold both locally and nationwide, the delivery mode decides. */
export function businessOf({ business }: Goods, { mode }: Viewer) {
  if (business !== Business.InstantAndNationwide)
    return business
  return mode === Mode.Nationwide ? Business.Nationwide : Business.Instant
}
