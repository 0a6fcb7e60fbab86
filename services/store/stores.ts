import type { CallContext, Calls } from '../core'
import type { Position } from '../data/places'
import type { Stores } from '../data/stores'
import { Refusal } from '../core'
import { SERVED_CITIES } from '../data/places'
import { Mode } from '../data/stores'

/** Positions arrive as decimal text. */
interface PlaceFields { latitude?: string, longitude?: string }

export const storesCalls: Calls = {
  'api/store/search': searchStores,
  'api/store/getstoreinfo': getStoreInfo,
  'api/specialcouponpackage/suitablestore': getSuitableStores,
  'api/store/getopencity': () => Object.entries(SERVED_CITIES).map(([id, city]) =>
    ({ id, name: city.name, lat: city.latitude, lng: city.longitude })),
  'api/store/closingNotice': getClosingNotice,
  'api/store/getstorenamebydevice': getStoreOfMachine,
}

interface SearchFields extends PlaceFields {
  returntype?: 'one'
  keyword?: string
  /** The city of the delivery address. */
  city?: string
  delivery_type?: number
  /** The customer switched the mode by hand. */
  is_change_delivery?: boolean
  company_id?: string
}

function searchStores({ returntype, keyword = '', city, delivery_type, is_change_delivery, company_id, ...fields }: SearchFields, { chain: { stores } }: CallContext) {
  const place = placeOf(fields)
  if (!place)
    throw new Refusal('请先选择收货地址')
  if (returntype === 'one') {
    // Looks for a store that delivers, unless the customer has chosen pickup. The app also changes to pickup or parcels
    // by itself if no store delivers, but that is not the customer's wish.
    const mode = is_change_delivery && Number(delivery_type) === Mode.Self ? Mode.Self : Mode.Instant
    const store = stores.serving(place, mode, company_id)
    if (!store)
      throw new Refusal('附近暂无门店')
    return stores.record(store, place)
  }
  return listStores(stores, place, keyword, city)
}

/** The stores where customers can collect goods. Those that also deliver to the place come first, then the nearest. */
function listStores({ all, record }: Stores, place: Position, keyword: string, city?: string) {
  return all
    .filter(({ modes, cityId }) => modes.includes(Mode.Self) && (!city || SERVED_CITIES[cityId].name === city))
    .filter(({ name, address }) => name.includes(keyword) || address.includes(keyword))
    .map(store => record(store, place))
    .sort((one, other) => Number(other.is_deliverable) - Number(one.is_deliverable) || one.distance - other.distance)
}

interface PackFields extends PlaceFields {
  store_id: string
  keyword?: string
}

/** The stores in which a pack of coupons can be used: all in the city of the store that sold it. */
function getSuitableStores({ store_id, keyword = '', ...fields }: PackFields, { chain: { stores } }: CallContext) {
  const store = stores.byId(store_id)
  return store ? listStores(stores, placeOf(fields) ?? store, keyword, SERVED_CITIES[store.cityId].name) : []
}

interface StoreInfoFields extends PlaceFields {
  store_id: string
  address_latitude?: string
  address_longitude?: string
}

/** One store, with its distance from the delivery address or, without one, from the phone. */
function getStoreInfo({ store_id, address_latitude, address_longitude, ...device }: StoreInfoFields, { chain: { stores } }: CallContext) {
  const store = stores.byId(store_id)
  if (!store)
    throw new Refusal('门店不存在')
  return stores.record(store, placeOf({ latitude: address_latitude, longitude: address_longitude }) ?? placeOf(device) ?? store)
}

function getClosingNotice({ store_id }: { store_id: string }, { chain: { stores } }: CallContext) {
  const store = stores.byId(store_id)
  const minutes = store ? stores.minutesToClosing(store) : Infinity
  return { close_notice: closingText(minutes), close_notice_img: '' }
}

function closingText(minutes: number) {
  if (minutes === 0)
    return '门店已打烊，现在下单将在营业后配送'
  return minutes <= 60 ? `距离门店打烊还有${minutes}分钟，请尽快下单` : ''
}

function getStoreOfMachine({ device_no }: { device_no: string }, { chain: { stores, machines } }: CallContext) {
  const store = stores.byId(machines.storeIds[device_no])
  if (!store)
    throw new Refusal('设备不存在')
  return { name: store.name, device_no, store_id: store.store_id }
}

function placeOf({ latitude, longitude }: PlaceFields): Position | undefined {
  const place = { latitude: Number.parseFloat(latitude ?? ''), longitude: Number.parseFloat(longitude ?? '') }
  return Number.isNaN(place.latitude + place.longitude) ? undefined : place
}
