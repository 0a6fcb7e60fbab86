import type { Viewer } from '../viewer'
import type { Item } from './item'
import { Mode } from '../../data/stores'
import { slotOf } from './item'

/** Booked goods that reach the customer together. */
export interface Package {
  items: Item[]
  /** How the customer gets the package: 1 delivered or collected, 2 collected, 3 by parcel, 4 delivered. */
  kind: 1 | 2 | 3 | 4
  isCollected: boolean
  name: string
  /** The booked day and period. */
  time: string
}

const NAMES = ['', '门店配送', '到店自提', '快递', '同城配送']

/** Divides booked goods into packages, one for each way of delivery and booked time. */
export function packagesOf(items: Item[], viewer: Viewer): Package[] {
  const now = viewer.chain.clock.now()
  const packages = new Map<string, Package>()
  for (const item of items) {
    const kind = item.goods.booking?.kind ?? 1
    const time = Object.values(slotOf(item, now) ?? {}).join(' ').trim()
    const isCollected = kind === 2 || (kind === 1 && viewer.mode === Mode.Self)
    const own = packages.get(`${kind} ${time}`) ?? { items: [], kind, isCollected, name: isCollected ? NAMES[2] : NAMES[kind], time }
    own.items.push(item)
    packages.set(`${kind} ${time}`, own)
  }
  return [...packages.values()]
}
