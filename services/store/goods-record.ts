/*
 * Turns a goods into the record that the lists and the goods page use. goodsRecord combines fixed
 * facts with what depends on the viewer: offers, cart, favourites and reminders. Optional parts
 * are spread in only if they exist, so their keys are missing otherwise. The other exported
 * methods give single parts, such as pictures, booking days and preparations.
 */
import type { CallContext } from '../core'
import type { Goods } from '../data/goods'
import type { Booking } from '../data/specials'
import type { Viewer } from './viewer'
import { fileUrl } from '../core'
import { countPieces, isFromShelf, linesOf, LineType } from '../data/carts'
import { dayName } from '../data/days'
import { Business } from '../data/goods'
import { offerFields } from './goods-offers'
import { businessOf } from './viewer'

const STORAGE_COLOURS: Record<string, string> = { 冷藏: '#378FFF', 冷冻: '#2F6BD8', 常温鲜品: '#00A078' }

/** The record of a goods, as in every list of the store service. */
export function goodsRecord(goods: Goods, viewer: Viewer) {
  const { goods_id, h6_uuid, code, spu_id, name, memo, category_id, parent_id, category_name } = goods
  const { chain, headers, member, storeId } = viewer
  const rank = chain.rankings.placeOf(goods)
  // Later spreads win over earlier fields, so the goods' own labels at the end can replace
  // anything above them. The ids in property_id_list count from 1 and agree with goods_property_id
  // in propertiesOf, because both follow the order of the preparations.
  return {
    goods_id,
    h6_uuid,
    code,
    spu_id,
    name,
    memo,
    category_id,
    parent_id,
    category_name,
    key_id: `${storeId}-${goods_id}`,
    pic_url: goodsPicture(headers, goods),
    business_type: businessOf(goods, viewer),
    tab_type: goods.business,
    ...offerFields(goods, viewer),
    ...(goods.storage && { warehouse_type_name: goods.storage, warehouse_type_color: STORAGE_COLOURS[goods.storage] }),
    is_new: goods.isNew ? 1 : 0,
    is_private_brand: goods.isOwnBrand ? 1 : 0,
    is_lack: goods.stock ? 0 : 1,
    quantity: goods.stock,
    max_buy_number: goods.maxPerOrder,
    ...(goods.preparations && { property_id_list: Object.keys(goods.preparations).map((_, at) => at + 1) }),
    ...(goods.booking && { book_config: bookConfig(goods.booking, chain.clock.now()) }),
    ...(rank && { goods_rank: { rank_id: rank.ranking.id, name: `${rank.ranking.title}第${rank.place}名` } }),
    ...cartFields(goods, viewer),
    is_remind: member?.awaited.has(goods_id) ? 1 : 0,
    is_collection: member?.favourites.has(goods_id) ? 1 : 0,
    collection_id: member?.favourites.get(goods_id)?.id,
    ...goods.labels,
  }
}

/** If the goods is sold by parcel, pieces at the taste-fresh price don't count: parcels never have that price. */
function cartFields(goods: Goods, viewer: Viewer) {
  // Guests have no cart and are treated as having an empty one, so their cart_num is counted over
  // no lines.
  const lines = linesOf(viewer.member?.cart ?? [], viewer.storeId, goods.goods_id).filter(isFromShelf)
  const isParcel = businessOf(goods, viewer) === Business.Nationwide
  // The delivery time comes from the first line that has one, even if that line isn't counted in
  // cart_num.
  return {
    cart_num: countPieces(lines.filter(({ type }) => !isParcel || type !== LineType.TasteFresh)),
    select_delivery_at: lines.find(({ slot }) => slot)?.slot,
  }
}

function bookConfig(booking: Booking, now: Date) {
  return {
    book_delivery_type: booking.kind,
    book_delivery_at_name: booking.name,
    delivery_time_range: bookDays(booking, now),
  }
}

/** The days for which a goods can be booked, from tomorrow on, with their periods. */
export function bookDays({ days, periods }: Booking, now: Date) {
  // The index starts at 0 and 1 is added, so 3 days give tomorrow and the two days after it. Every
  // day has the same periods.
  return Array.from({ length: days }, (_, at) => ({ date: dayName(now, at + 1), period: periods }))
}

export function goodsPicture(headers: CallContext['headers'], { picture }: Goods) {
  return fileUrl(headers, `xcx/goods/${picture.replaceAll(':', '_')}.png`)
}

/** The preparations of a goods. The id of a choice consists of its group's number and its own. */
export function propertiesOf({ preparations = {} }: Goods) {
  // The third choice of the second group gets 2 * 10 + 3 = 23. Ids stay distinct only while a
  // group has at most ten choices: an eleventh in group 1 would be 21, the first of group 2.
  // Changing the order of groups or choices changes their ids.
  return Object.entries(preparations).map(([property_name, choices], group) => ({
    goods_property_id: group + 1,
    property_name,
    valueList: Object.entries(choices).map(([value_name, surcharge], at) => ({
      property_value_id: (group + 1) * 10 + at + 1,
      value_name,
      retail_price: surcharge.toFixed(2),
      quantity: 1,
      note: '',
    })),
  }))
}
