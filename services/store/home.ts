/*
 * Answers the home tab and the small calls around it: orders in progress, bookable periods, a
 * saved address nearby, taste-fresh goods and the birthday. The home call settles the place first,
 * then the store for that place, then the delivery mode, since each depends on the one before.
 * Periods and taste-fresh goods are worked out by the same functions whether they come with the
 * home or are asked for alone.
 */
import type { CallContext, Calls } from '../core'
import type { Address } from '../data/addresses'
import type { Member } from '../data/members'
import type { Position } from '../data/places'
import type { Store } from '../data/stores'
import type { ViewFields } from './viewer'
import { Refusal } from '../core'
import { isoDay } from '../data/days'
import { CELEBRATING_STORE, HOT_SEARCHES, ICON_ADVERT, POPUP_ADVERT, TABS } from '../data/home'
import { isUnderWay, openOrdersOf, statusOf } from '../data/order-progress'
import { secondsOf } from '../data/orders'
import { AT_ONCE, periodsOf } from '../data/periods'
import { districtAt, houseAt, metresBetween, nearest } from '../data/places'
import { RANKS } from '../data/ranks'
import { Mode } from '../data/stores'
import { TASTE_FRESH_BILL } from './goods-offers'
import { goodsRecord } from './goods-record'
import { advert, homeModules } from './home-modules'
import { goodsLines, statusName, timeText } from './orders/record'
import { viewerOf } from './viewer'

export const homeCalls: Calls = {
  'apiv2/index/getdata': getHome,
  'api/order/indexorder': getOrdersInProgress,
  'api/index/getpositionbyaddress': getSavedAddressNearby,
  'api/index/getstoredeliveryperiod': getPeriods,
  'api/tastefresh/detail': getTasteFresh,
  'api/user/birthday': getBirthday,
}

interface HomeFields extends Position {
  store_id: string
  delivery_type: number
  /** 1: the phone was located. */
  is_position: 0 | 1
}

function getHome({ store_id, delivery_type, is_position, ...asked }: HomeFields, context: CallContext) {
  const { chain, headers, member } = context
  const saved = member && findSavedAddress(member, asked, is_position === 1)
  // For a guest, or a member without a fitting address, the position sent by the app is the place.
  const place = saved ?? asked
  // A store that the app names wins over the one serving the place. An empty or unknown id falls
  // through to the search by place.
  const store = chain.stores.byId(store_id) ?? chain.stores.serving(place, delivery_type)
  if (!store)
    throw new Refusal('附近暂无门店')

  const record = chain.stores.record(store, place)
  const offered = record.delivery_type_list.map(mode => mode.delivery_type)
  // The mode asked for is kept if the store offers it. Otherwise it is the first one offered if
  // the store can deliver to the place, and `Mode.Self` if not.
  const service_type = offered.find(mode => mode === delivery_type)
    ?? (record.is_deliverable ? offered[0] : Mode.Self)
  const openOrders = member ? openOrdersOf(member, chain.clock.now()) : []
  const lastAddress = openOrders.at(-1)?.address
  const isCelebrating = store.store_id === CELEBRATING_STORE
  // Spreading `false` adds nothing, so other stores' answers lack both adverts. The popup is also
  // left out once the member's `done` has its key. `add_order_id` is the first open order whose
  // deadline is still ahead, or empty.
  return {
    store: {
      ...record,
      service_type,
      store_period: bookableDays(store, service_type, chain.clock.now()),
      search_keywords: HOT_SEARCHES.map(title => ({ title, url: `/pages/search/search-result?keywords=${encodeURIComponent(title)}` })),
      notice_banner: '',
      notice_image: '',
      is_add_address: !saved,
    },
    address: saved ? addressRecord(saved) : unsavedPlace(asked),
    last_order_address: lastAddress && addressRecord(lastAddress),
    module_list: homeModules(context),
    ...(isCelebrating && {
      icon_ad: advert(ICON_ADVERT, headers),
      pop_ad: member?.done.has(`popad ${POPUP_ADVERT.id}`) ? undefined : { ...advert(POPUP_ADVERT, headers), end_time: '1830268800', show_limit: 1 },
    }),
    taste_fresh: member?.tasteFreshTimes ? getTasteFresh({ store_id: store.store_id, delivery_type: service_type }, context) : undefined,
    topic_category: TABS.map(({ departments, ranking, ...tab }) => tab),
    theme_color: '#67A875',
    add_order_id: openOrders.find(({ deadline }) => deadline > secondsOf(chain.clock.now()))?.order_id ?? '',
  }
}

/** The distance within which a saved address counts as the place where the phone is, in metres. */
const SAME_PLACE = 500

/** The saved address at the position, or the default address if the phone was not located. */
function findSavedAddress({ addresses }: Member, place: Position, isLocated: boolean) {
  if (!isLocated)
    return addresses.find(({ is_default }) => is_default === '1')
  // A default address farther away is not used here: with the closest one at 600 metres, the
  // result is undefined and the home shows the position itself.
  const closest = nearest(place, addresses)
  return closest && metresBetween(place, closest) <= SAME_PLACE ? closest : undefined
}

/**
 * Coordinates leave as strings, as they do in `unsavedPlace`, so the app gets one shape for both.
 */
function addressRecord(address: Address) {
  return { ...address, latitude: String(address.latitude), longitude: String(address.longitude) }
}

/** The address record of a position that is not saved. Its id is "0". */
function unsavedPlace({ latitude, longitude }: Position) {
  // The lookups need numbers, and the declared types don't guarantee them for values that come
  // with a request.
  const place = { latitude: Number(latitude), longitude: Number(longitude) }
  const { name, city } = districtAt(place)
  const { street, estates } = houseAt(place)
  return {
    address_id: '0',
    consignee: '',
    mobile: '',
    province: city.province,
    city: city.name,
    district: name,
    address: street,
    name: estates[0],
    latitude: String(latitude),
    longitude: String(longitude),
  }
}

/** The days with periods that can be booked for a delivery or for pickup; none for parcels. */
function bookableDays(store: Store, mode: number, now: Date) {
  if (mode === Mode.Nationwide)
    return []
  // `AT_ONCE` can't be booked ahead, so a day that has nothing else disappears from the list. Days
  // are copied, which leaves the objects from `periodsOf` unchanged.
  return periodsOf(store, mode, now)
    .map(day => ({ ...day, period: day.period.filter(hours => hours !== AT_ONCE) }))
    .filter(({ period }) => period.length)
}

/**
 * An unknown store gives an empty list, not a refusal.
 */
function getPeriods({ store_id, delivery_type }: { store_id: string, delivery_type: number }, { chain }: CallContext) {
  const store = chain.stores.byId(store_id)
  return store ? bookableDays(store, delivery_type, chain.clock.now()) : []
}

/** The paid orders that a store packs or a rider brings. Parcels are left out, because they take days. */
function getOrdersInProgress(_: object, context: CallContext) {
  // One moment serves the filter, the status and the tip, so an order can't change state between
  // them.
  const now = context.chain.clock.now()
  return context.requireMember().orders.filter(order => !order.isDeleted && order.way !== 'parcel' && isUnderWay(order, now)).map(order => ({
    order_id: order.order_id,
    pic_url: goodsLines(order, context)[0]?.pic_url ?? '',
    status_name: statusName(statusOf(order, now), order),
    tip: timeText(order, now),
  }))
}

/** How near to the phone a saved address has to be for the app to suggest it, in metres. */
const NEARBY = 2000

/**
 * Guests and members with no address in range get an empty object. An address 1500 metres away is
 * suggested here, though `findSavedAddress` would not take it for the phone's place.
 */
function getSavedAddressNearby({ latitude, longitude }: Position, { member }: CallContext) {
  const place = { latitude: Number(latitude), longitude: Number(longitude) }
  const closest = nearest(place, member?.addresses ?? [])
  return closest && metresBetween(place, closest) <= NEARBY ? addressRecord(closest) : {}
}

/**
 * Also called by `getHome`, with the store and mode it settled on. Parcels get the bill but no
 * goods.
 */
function getTasteFresh(fields: ViewFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const goods = viewer.mode === Mode.Nationwide ? [] : context.chain.goods.all.filter(({ tasteFresh }) => tasteFresh)
  return {
    bill: { bill_id: TASTE_FRESH_BILL, taste_fresh_name: '尝鲜价', activity_desc: '每天2次尝鲜机会', today_taste_fresh_times: 0 },
    goods_list: goods.map(one => ({ ...goodsRecord(one, viewer), promotion_price: one.tasteFresh?.price.toFixed(2) })),
  }
}

/**
 * Compares month and day only. The birthday has to be written as year, month and day without
 * dashes: "19900520" matches on "2024-05-20", since both leave "0520".
 */
function getBirthday(_: object, { chain, requireMember }: CallContext) {
  const { birthday, rank } = requireMember()
  const { level_color, level_color1 } = RANKS[rank]
  const today = isoDay(chain.clock.now()).replaceAll('-', '')
  return { is_open: birthday.slice(4) === today.slice(4), level_color, level_color1 }
}
