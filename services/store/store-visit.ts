import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { Store } from '../data/stores'
import { fileUrl, Refusal } from '../core'
import { dayName, isoDay } from '../data/days'
import { State } from '../data/stores'
import { goodsPicture, goodsRecord } from './goods-record'
import { MEMBER_AGREEMENT } from './programme'
import { viewerOf } from './viewer'

interface StoreFields { store_id: string }

export const storeVisitCalls: Calls = {
  'api/store/overview': getOverview,
  'api/storeTaste/index': getTastings,
  'api/storetaste/getdates': getTastingDates,
  'api/storeTaste/daily': getTastingGoods,
  'api/store/storemanagerrecommend': getStaffPicks,
  'api/advert/getservice': getService,
}

const DAY = 86_400_000

function findStore({ chain: { stores } }: CallContext, { store_id }: StoreFields) {
  const store = stores.byId(store_id)
  if (!store)
    throw new Refusal('门店不存在')
  return store
}

function getOverview(body: StoreFields, context: CallContext) {
  const store = findStore(context, body)
  const { chain: { stores, clock }, headers } = context
  const { store_id, name, latitude, longitude, address, mobile } = store
  const { status, deliver_time, delivery_type_list } = stores.record(store, store)
  const picture = (file: string) => fileUrl(headers, `xcx/store/${file}.png`)
  return {
    store_id,
    name,
    latitude: String(latitude),
    longitude: String(longitude),
    address,
    phone: mobile,
    status,
    deliver_time,
    delivery_type_list,
    id_card_image_list: [picture('licence')],
    fence: store.reach ? fenceOf(store) : [],
    // A pick-up point has no photos, because it is only a shelf in another shop.
    store_real_photo: store.modes.length > 1 ? [picture('front'), picture('shelves'), '', picture('counter')] : [],
    opening_notice_list: stores.all
      .filter(({ cityId, state }) => cityId === store.cityId && state === State.Pending)
      .map((opening, at) => ({
        store_id: opening.store_id,
        name: opening.name,
        address: opening.address,
        opening_date: Math.round((clock.now().getTime() + 20 * DAY) / 1000),
        status: at + 1,
        opening_relation_topic: '1',
      })),
    show_opening_info_entry: 1,
  }
}

/** The outline of the area that a store delivers to. Not quite a circle, because it follows streets. */
function fenceOf({ latitude, longitude, reach }: Store) {
  const degrees = reach / 111_000
  return Array.from({ length: 12 }, (_, at) => {
    const angle = at * Math.PI / 6
    const length = degrees * (at % 3 ? 0.95 : 0.75)
    return { lat: latitude + length * Math.sin(angle), lng: longitude + length * Math.cos(angle) / Math.cos(latitude * Math.PI / 180) }
  })
}

const REASONS = ['当季最甜的时候', '街坊回购最多', '刚出炉，趁热尝', '']

/** The goods to taste in a store, different ones each day. None in a pick-up point, which has no room for a counter. */
function tastedGoods({ chain: { goods } }: CallContext, { modes, store_id }: Store, day = 0, count = 5) {
  const known = goods.all.filter(({ parent_id }) => parent_id !== '10')
  const start = (Number(store_id) + day * 7) % (known.length - count)
  return modes.length > 1 ? known.slice(start, start + count) : []
}

function getTastings(body: StoreFields, context: CallContext) {
  const now = context.chain.clock.now()
  return tastedGoods(context, findStore(context, body)).map((goods, at) => ({
    goods_id: goods.goods_id,
    pic_url: goodsPicture(context.headers, goods),
    name: goods.name,
    recommend_reason: REASONS[at % REASONS.length],
    start_date: isoDay(now),
    end_date: isoDay(new Date(now.getTime() + at * DAY)),
  }))
}

/** The days with tastings. The id of each is its distance from today, in days. */
function getTastingDates({ type, ...body }: StoreFields & { type: number }, context: CallContext) {
  if (!tastedGoods(context, findStore(context, body)).length)
    return []
  const days = Number(type) === 1 ? [0, 1, 2] : [-7, -14]
  return days.map(day => ({ try_activity_id: String(day), valid_date: dayName(context.chain.clock.now(), day) }))
}

function getTastingGoods({ try_activity_id, ...body }: StoreFields & { try_activity_id: string }, context: CallContext) {
  const viewer = viewerOf(context, body)
  return tastedGoods(context, findStore(context, body), Math.abs(Number(try_activity_id)), 7).map((goods, at) => ({
    ...goodsRecord(goods, viewer),
    retail_price: goods.retail,
    is_lack: at === 1 || !goods.stock ? 1 : 0,
    is_new_online: at % 3 === 0 ? 1 : 0,
    recommend_reason: REASONS[at % REASONS.length],
  }))
}

function getStaffPicks(body: StoreFields, context: CallContext) {
  const { chain: { goods }, headers } = context
  const picks: [Goods | undefined, string][] = findStore(context, body).modes.length > 1
    ? [[goods.byName('西兰花 350g'), '水灵灵的，炒出来脆甜，孩子一顿能吃半盘'], [goods.all[20], ''], [goods.all[45], '家里常备，比超市新鲜']]
    : []
  return picks.flatMap(([pick, content]) => pick
    ? [{ goods_id: pick.goods_id, pic_url: goodsPicture(headers, pick), name: pick.name, retail_price: pick.retail, top_evaluation: content ? { content } : null }]
    : [])
}

/** The id of the member agreement among the texts and pictures that the chain has configured. */
const AGREEMENT = 2606121633

function getService({ config_id }: { config_id: number }, { headers }: CallContext) {
  if (Number(config_id) === AGREEMENT)
    return MEMBER_AGREEMENT
  const range = fileUrl(headers, 'xcx/store/delivery-range.png')
  return Number(config_id) === 250829 ? { pic_url: range, share_title: '禾岚送到哪里？看看配送范围', share_pic_url: range } : ''
}
