import type { CallContext } from '../../core'
import type { Position } from '../../data/places'
import type { Item } from './item'
import type { Till } from './till'
import type { CheckFields } from './view'
import { Refusal } from '../../core'
import { Business } from '../../data/goods'
import { periodsOf } from '../../data/periods'
import { districtAt, metresBetween } from '../../data/places'
import { Mode } from '../../data/stores'
import { viewerOf } from '../viewer'
import { slotOf } from './item'
import { giftLines, lineRecord } from './records'
import { appendIsOver, placeOf } from './view'

const HEAVIEST = 30_000
const LOCAL_REACH = 20_000

export function refuseStranger({ member_mobile, ...fields }: CheckFields, context: CallContext) {
  if (member_mobile && member_mobile !== context.requireMember().mobile)
    throw new Refusal('该会员手机号已更改，请重新登录', '120206')
  if (appendIsOver(fields, context))
    throw new Refusal('追加商品时间已结束，请重新结算', '20250122')
}

/** Refuses if the chosen lines are not those that the customer saw: another phone may have changed the cart. */
export function refuseChangedCart({ list, ...fields }: CheckFields, till: Till, context: CallContext) {
  const describe = (id: string, quantity: number) => `${id} ${quantity}`
  const seen = list.map(({ cart_id, quantity }) => describe(cart_id, quantity)).sort()
  const gifts = giftLines(till, viewerOf(context, fields)).filter(({ is_lack }) => !is_lack)
  const held = [...till.bought.map(({ line }) => describe(line.cart_id, line.num)), ...gifts.map(({ cart_id, cart_num }) => describe(cart_id, cart_num))].sort()
  if (!held.length || seen.join() !== held.join())
    throw new Refusal('购物车商品有变化，请重新结算', '153008')
}

export function refuseTime({ advance_time, is_nextday_advance, add_order_id, ...fields }: CheckFields, { bought }: Till, { chain }: CallContext) {
  const now = chain.clock.now()
  const store = chain.stores.byId(fields.store_id)
  const periods = store ? periodsOf(store, Number(fields.delivery_type), now) : []
  const offered = (Number(is_nextday_advance) ? periods.slice(1, 2) : periods.slice(0, 1)).flatMap(({ period }) => period)
  const isGone = advance_time && !add_order_id && !offered.includes(advance_time) && bought.some(({ line }) => line.business === Business.Instant)
  if (isGone || bought.some(item => item.goods.booking && !slotOf(item, now)))
    throw new Refusal('所选时间已不可约，请重新选择', '260327')
}

export function refuseLoad(fields: CheckFields, { grams, missingToStart }: Till, { chain }: CallContext) {
  const mode = Number(fields.delivery_type)
  if (mode === Mode.Self || !grams)
    return
  const place = placeOf(fields)
  if (place && !chain.stores.deliversTo(place, chain.stores.byId(fields.store_id)))
    throw new Refusal('当前地址超出门店配送范围，请更换地址', '20250804')
  if (missingToStart)
    throw new Refusal('未达到起送金额，再选点商品吧', '154004')
  if (grams > HEAVIEST)
    throw new Refusal(`即时送商品不能超过${HEAVIEST / 1000}公斤，请分开下单或选择自提`, '154005')
}

/**
 * Lists what the app tells the customer before they order: lines with a new price, with fewer pieces in stock, out of
 * reach, or with a quicker way of delivery.
 */
export function listChanges({ confirm_cart_id = '', nationwide_confirm, ...fields }: CheckFields, { bought }: Till, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const place = placeOf(fields)
  const seen = confirm_cart_id.split('_')
  const short = bought.filter(({ pieces, line }) => pieces < line.num)
  const tips_quantity_list = short.map(item => ({ ...lineRecord(item, viewer), diff_quantity: item.pieces - item.line.num }))
  // From now on, the cart holds only the pieces that are in stock.
  short.forEach(({ line, pieces }) => line.num = pieces)

  const isRepriced = ({ line, price }: Item) => line.seenPrice !== undefined && price !== line.seenPrice && !seen.includes(line.cart_id)
  const isQuicker = ({ line, goods }: Item) => line.business === Business.Nationwide && goods.business === Business.InstantAndNationwide
  const mayAsk = place && !nationwide_confirm && !viewer.member?.done.has('hide nationwide_confirm_hidden') && context.chain.stores.deliversTo(place)
  const list = (items: Item[]) => items.map(item => lineRecord(item, viewer))
  return {
    tips_goods_list: list(bought.filter(isRepriced)),
    tips_quantity_list,
    tips_express_list: list(place ? bought.filter(item => isOutOfRange(item, place, context.chain.stores.byId(fields.store_id))) : []),
    tips_hour_list: list(mayAsk ? bought.filter(isQuicker) : []),
  }
}

/** Parcels reach all of China. Booked goods that are only delivered locally go no further than `LOCAL_REACH`. */
function isOutOfRange({ line, goods }: Item, place: Position, store?: Position) {
  if (line.business === Business.Nationwide || goods.booking?.kind === 3)
    return districtAt(place).city.nation !== '中国'
  return goods.booking?.kind === 4 && store !== undefined && metresBetween(store, place) > LOCAL_REACH
}
