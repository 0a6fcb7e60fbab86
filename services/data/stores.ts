import type { Position } from './places'
import { metresBetween, nearest, SERVED_CITIES } from './places'

/** The delivery modes that the chain's stores offer. */
export enum Mode {
  Self = 1,
  Instant = 2,
  HalfDay = 14,
  Nationwide = 15,
}

export enum State {
  Busy = '2',
  Pending = '3',
  Peak = '4',
  Holiday = '5',
}

const MODE_NAMES: Record<Mode, string> = {
  [Mode.Self]: '自提',
  [Mode.Instant]: '禾岚送',
  [Mode.HalfDay]: '定时达',
  [Mode.Nationwide]: '全国送',
}

interface HalfPeriod { title: string, push_time: string, receive_time: string }

export interface Store extends Position {
  store_id: string
  name: string
  store_code: string
  cityId: string
  address: string
  mobile: string
  /** `status` of a store that is neither simply open nor closed. */
  state?: State
  /** The shop that a pre-warehouse belongs to, "0" for none. */
  bind_store_id: string
  /** Opening and closing hour; none: open day and night. */
  hours?: [number, number]
  modes: Mode[]
  /** How far it delivers, in metres. */
  reach: number
  company_id: string
  company_name: string
  /** The store that serves customers in place of this one, "0" for none. */
  service_store_id: string
  /** The warehouse that the store's orders come from, 0 for none. */
  entity_store_id: number
  alias_name: string
}

/** A store as the app gets it, with its distance from a place. */
export type StoreRecord = ReturnType<typeof recordOf>

export const HALF_DAY_PERIODS: HalfPeriod[] = [
  { title: '上午达', push_time: '08:00', receive_time: '12:00' },
  { title: '下午达', push_time: '14:00', receive_time: '18:00' },
  { title: '晚间达', push_time: '18:00', receive_time: '21:00' },
]

const OWN_COMPANY = { company_id: '1000001', company_name: '禾岚食品' }
const PARTNER_COMPANY = { company_id: '1000005', company_name: '禾岚优选' }
const EVERY_DAY: [number, number] = [7, 22]
const { Self, Instant, HalfDay, Nationwide } = Mode

type Row = [id: string, city: string, name: string, latitude: number, longitude: number, address: string, modes: Mode[], more?: Partial<Store>]

// The first store of each city is its default one and never closes.
const ROWS: Row[] = [
  ['1001', '1', '禾岚会展店', 24.475241, 118.189563, '会展路198号', [Instant, Self]],
  ['1002', '1', '禾岚莲花店', 24.48392, 118.12794, '莲花北路12号', [Instant, HalfDay, Self], { hours: EVERY_DAY }],
  ['1003', '1', '禾岚五缘湾店', 24.52818, 118.17352, '环湖里大道88号', [HalfDay, Self], { hours: EVERY_DAY }],
  ['1004', '1', '禾岚中山路自提点', 24.45462, 118.07846, '中山路76号', [Self], { hours: [9, 21], reach: 0 }],
  ['1005', '1', '禾岚优选集美店', 24.57688, 118.09655, '石鼓路35号', [Instant, Self], { hours: EVERY_DAY, ...PARTNER_COMPANY, service_store_id: '1003' }],
  ['1006', '1', '禾岚大嶝店', 24.56733, 118.32482, '大嶝街道101号', [Instant, Self], { state: State.Peak }],
  ['1007', '1', '禾岚嵩屿店', 24.44911, 118.02214, '嵩屿北路52号', [Instant, Self], { state: State.Busy }],
  ['1008', '1', '禾岚海沧店', 24.48602, 118.03411, '沧林路88号', [Instant, Self], { state: State.Pending }],
  ['1010', '1', '禾岚灌口店', 24.60877, 118.00642, '灌口中路166号', [Instant, Self], { state: State.Holiday }],
  ['1011', '1', '禾岚杏林前置仓', 24.56301, 118.03655, '杏前路30号', [Instant, Self], { bind_store_id: '1005', entity_store_id: 9005 }],
  ['1009', '1', '禾岚全国仓', 24.51012, 118.19214, '枋湖北二路9号', [Nationwide], { reach: 0, ...PARTNER_COMPANY, service_store_id: '1001', entity_store_id: 9001, alias_name: '厦门全国仓' }],
  ['2001', '2', '禾岚万安店', 24.938931, 118.567097, '万安路20号', [Instant, Self]],
  ['2002', '2', '禾岚丰泽店', 24.89344, 118.60522, '丰泽街311号', [Instant, HalfDay, Self], { hours: EVERY_DAY }],
  ['2003', '2', '禾岚晋江自提点', 24.78182, 118.55188, '崇德路199号', [Self], { hours: [9, 21], reach: 0 }],
  ['3001', '3', '禾岚龙文店', 24.498126, 117.697605, '水仙大街66号', [Instant, Self]],
  ['3002', '3', '禾岚芗城店', 24.51304, 117.65412, '胜利西路128号', [HalfDay, Self], { hours: EVERY_DAY }],
  ['4001', '4', '禾岚侨香店', 22.552133, 113.990769, '侨香路4060号', [Instant, Self]],
  ['4002', '4', '禾岚南山店', 22.53287, 113.93029, '南山大道2002号', [Instant, HalfDay, Self], { hours: EVERY_DAY }],
  ['4003', '4', '禾岚龙华店', 22.6571, 114.02342, '人民南路18号', [Instant, Self], { hours: EVERY_DAY, entity_store_id: 9004, alias_name: '龙华前置仓' }],
  ['5001', '5', '禾岚星海店', 38.879704, 121.57614, '会展路67号', [Instant, Self]],
  ['5002', '5', '禾岚青泥洼店', 38.91728, 121.63902, '青泥洼桥街50号', [Instant, HalfDay], { hours: EVERY_DAY }],
]

export function createStores(now: () => Date) {
  const stores = ROWS.map(([store_id, cityId, name, latitude, longitude, address, modes, more]): Store => ({
    store_id,
    cityId,
    name,
    latitude,
    longitude,
    address: `${SERVED_CITIES[cityId].name}${address}`,
    modes,
    store_code: `HL${store_id}`,
    mobile: `400800${store_id}`,
    reach: 5000,
    ...OWN_COMPANY,
    service_store_id: '0',
    bind_store_id: '0',
    entity_store_id: 0,
    alias_name: '',
    ...more,
  }))

  return {
    all: stores,
    byId: (id: unknown) => stores.find(store => store.store_id === String(id)),
    /** The nearest store that serves a place in `mode`, else by pickup, else by parcel, else the nearest of all. */
    serving(place: Position, mode: number, companyId = '') {
      const candidates = stores.filter(store => !companyId || store.company_id === companyId)
      for (const wanted of [mode, Self, Nationwide]) {
        const found = nearest(place, candidates.filter(store => serves(store, place, wanted)))
        if (found)
          return found
      }
      return nearest(place, candidates)
    },
    /** Whether `store` can deliver to a place within hours. Without `store`, whether any store can. */
    deliversTo: (place: Position, store?: Store) => (store ? [store] : stores).some(one => serves(one, place, Instant)),
    record: (store: Store, place: Position) => recordOf(store, place, now()),
    minutesToClosing: (store: Store) => minutesToClosing(store, now()),
  }
}

/** 0 for a closed store, infinite for one that never closes. Uses China's time, which is the same for all stores. */
function minutesToClosing({ hours }: Store, now: Date) {
  if (!hours)
    return Infinity
  const minutes = (now.getUTCHours() * 60 + now.getUTCMinutes() + 8 * 60) % (24 * 60)
  const [opening, closing] = hours.map(hour => hour * 60)
  return minutes < opening || minutes >= closing ? 0 : closing - minutes
}

export type Stores = ReturnType<typeof createStores>

const PICKUP_REACH = 30_000
const AT_REST = [State.Pending, State.Holiday]

function serves(store: Store, place: Position, mode: number) {
  if (store.state && AT_REST.includes(store.state))
    return false
  if (mode === Nationwide)
    return store.modes.includes(Nationwide)
  if (mode === Self)
    return store.modes.includes(Self) && metresBetween(store, place) <= PICKUP_REACH
  return metresBetween(store, place) <= store.reach
}

function recordOf(store: Store, place: Position, now: Date) {
  const { cityId, modes, reach, hours, state, ...fields } = store
  return {
    ...fields,
    code: store.store_code,
    status: state ?? (minutesToClosing(store, now) ? '1' : '0'),
    store_type: store.entity_store_id ? 2 : 1,
    distance: metresBetween(store, place),
    deliver_time: hours ? `${hours[0]}:00-${hours[1]}:00` : '24小时配送',
    is_deliverable: serves(store, place, Instant) || serves(store, place, Nationwide),
    delivery_type_list: modes.map(mode => ({ delivery_type: mode, name: MODE_NAMES[mode] })),
    half_period_list: modes.includes(HalfDay) ? HALF_DAY_PERIODS : [],
  }
}
