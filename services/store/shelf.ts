import type { Goods } from '../data/goods'
import type { Viewer } from './viewer'
import { fileUrl } from '../core'
import { Business } from '../data/goods'
import { Mode } from '../data/stores'
import { goodsRecord } from './goods-record'
import { isSold } from './viewer'

/** How a customer filters and sorts a list of goods. */
export interface ShelfFields {
  /** "1": by sales, "2": by price. If missing, the goods keep their order. */
  sort_field?: string
  /** 1 ascending, 2 descending. */
  sort_type?: number
  /** A `Business`, or 0 for all goods. Without goods of that kind, as for -1 (no choice), the first kind is shown. */
  business_type?: number
}

/** Filters and sorts goods for a list, with sold-out ones at the end. Also returns what the list can be filtered by. */
export function showShelf(goods: Goods[], { sort_field, sort_type, business_type = -1 }: ShelfFields, viewer: Viewer) {
  const kinds = kindsOf(goods, viewer)
  const kind = [0, ...kinds].includes(Number(business_type)) ? Number(business_type) : kinds[0]
  // Under the nationwide filter, goods are listed as for a nationwide customer, so that they are marked as parcels.
  const wayOfSale = kind === Business.Nationwide ? { ...viewer, mode: Mode.Nationwide } : viewer
  const shown = goods.filter(one => isSold(one, wayOfSale) && (!kind || isOfKind(one, kind)))
  if (sort_field)
    shown.sort((one, other) => (orderOf(one, sort_field, viewer) - orderOf(other, sort_field, viewer)) * (Number(sort_type) === 2 ? -1 : 1))
  return {
    list: shown.sort((one, other) => Number(!one.stock) - Number(!other.stock)).map(one => goodsRecord(one, wayOfSale)),
    business_type: kinds,
    category_title: kinds.includes(Business.Nationwide) ? fileUrl(viewer.headers, 'xcx/nationwide.png') : '',
    is_show_nationwide_hint: !viewer.member?.done.has('hide nationwide_hint'),
  }
}

/** The kinds of sale (`Business`) in which the viewer can buy at least one of the goods. */
function kindsOf(goods: Goods[], { mode }: Viewer) {
  const kinds = mode === Mode.Nationwide ? [Business.Nationwide] : [Business.Instant, Business.PreSale, Business.Nationwide]
  return kinds.filter(kind => goods.some(one => isOfKind(one, kind)))
}

function isOfKind({ business }: Goods, kind: number) {
  return business === kind || (business === Business.InstantAndNationwide && kind !== Business.PreSale)
}

function orderOf(goods: Goods, field: string, { chain }: Viewer) {
  return field === '1' ? -chain.rankings.favourOf(goods) : goods.flash?.price ?? goods.promotion ?? goods.retail
}
