import type { GoodsItem } from './goods'
import type { AddressRecord, StoreRecord } from './types'
import type { DeliveryType } from '@/constants/delivery'
import type { CouponReceiveStatus, TopicCardType } from '@/constants/home'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { IndexModuleKey } from '@/constants/home'
import { isSet } from '@/utils/numeric'
import { listOf, recordOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** What the home tab is made of. Everything may be missing. */
export interface IndexData {
  store?: HomeStore | null
  /** Where the service took the customer to be; "0" as its id: a position without a saved address. */
  address?: HomeAddress | null
  /** Of the customer's last order. */
  last_order_address?: AddressRecord | null
  module_list?: IndexModule[] | null
  pop_ad?: Advert | null
  icon_ad?: Advert | null
  taste_fresh?: TasteFreshDetail | null
  /** The tabs of the recommendations. */
  topic_category?: IndexTopicCategory[] | null
  theme_color?: string | null
  /** A paid order that goods can still be added to. */
  add_order_id?: string | null
}

export interface HomeStore extends StoreRecord {
  /** The mode that the service settled on. */
  service_type?: DeliveryType
  store_period?: StorePeriod[] | null
  search_keywords?: SearchKeyword[] | null
  /** A picture above the modules, and the one that it opens. */
  notice_banner?: string
  notice_image?: string
  /** The customer should be asked to keep an address. */
  is_add_address?: boolean
}

export interface HomeAddress extends AddressRecord {
  name?: string
}

/** A day on which goods can be delivered or collected at a booked time. */
export interface StorePeriod {
  /** As shown. */
  date: string
  /** The calendar day. */
  date_time: string
  period: string[]
}

export interface SearchKeyword {
  title: string
  url?: string
}

export interface Advert {
  advert_id: string
  name: string
  pic_url: string
  /** A page of the app; may hold "scene=" and a scene code. */
  path?: string | null
  pathurl?: string | null
  appid?: string | null
  /** Sent back when the customer closes it. */
  end_time?: Numeric
  show_limit?: Numeric
  /** Of a banner: what the page shows behind it. */
  bg_top_color?: string
  back_ground_pic_url?: string
}

interface ModuleData {
  [IndexModuleKey.ROLL]: Advert[]
  [IndexModuleKey.CATEGORY]: { advert_list: Advert[] }
  [IndexModuleKey.SCENE_GUIDE]: SceneGuide
  [IndexModuleKey.TRY_ACTIVITY]: Advert[]
  [IndexModuleKey.COOK_BOOK_PLAN]: CookbookPlan
  [IndexModuleKey.TOPIC]: Advert[]
  [IndexModuleKey.WAISTAD]: Advert[]
  [IndexModuleKey.PROMOTION]: unknown
  [IndexModuleKey.BOOK]: unknown
}

export interface IndexModuleOf<Key extends IndexModuleKey> {
  module_key: Key
  name?: string
  desc?: string
  data?: ModuleData[Key] | null
}

export type IndexModule = { [Key in IndexModuleKey]: IndexModuleOf<Key> }[IndexModuleKey]

export interface SceneGuide {
  desc: { name: string, desc: string }
  category: { id: string, name: string, image: string }[]
}

export interface CookbookPlan {
  id: string
  image: string
  plan_date: string
}

export interface IndexTopicCategory {
  topic_category_id: string
  topic_id: string
  category_name: string
}

/** What a new customer may try at a price of its own. */
export interface TasteFreshDetail {
  bill: {
    bill_id: string
    taste_fresh_name: string
    activity_desc: string
    /** 1: today's chance is used. */
    today_taste_fresh_times?: Numeric
  }
  goods_list: GoodsItem[]
}

export interface NewUserInfo {
  coupon?: NewUserCoupon[] | null
  config?: { title: string, sub_title: string } | null
  /** Why a gift was not given. */
  error?: { msg: string, mobile?: string } | null
}

export interface NewUserCoupon {
  coupon_id: string
  amount: Numeric
  use_amount: Numeric
  status: CouponReceiveStatus
  /** It can be used by now. */
  is_start?: Numeric | boolean
  app_pathurl?: string
}

/** A card of the recommendations. */
export type RecommendCard
  = | (GoodsItem & { topic_card_type?: TopicCardType.GOODS })
    | { topic_card_type: TopicCardType.TOPIC, topic_list?: { topic_id: string, pic_url: string }[] | null }
    | { topic_card_type: TopicCardType.RANK, rank_id: string, rank_config?: { page_title: string, desc: string } | null, rank_goods_list?: GoodsItem[] | null }
    | { topic_card_type: TopicCardType.OFTEN_BUY, goods_list?: GoodsItem[] | null }

/** An order that is on its way to the customer. */
export interface OrderInProgress {
  order_id: string
  pic_url: string
  status_name: string
  tip: string
}

export interface BirthdayGreeting {
  is_open?: boolean
  /** Of the member's level. */
  level_color?: string | null
  level_color1?: string | null
}

/** A day without free times comes with null. */
export const readPeriods = (days?: StorePeriod[] | null) => listOf(days).map(day => withLists(day, 'period'))

export async function getIndexData(body: object, options?: CallOptions) {
  return readHome(await requestClient.post<IndexData | null>('/apiv2/index/getdata', body, options))
}

/** Also for a home that an earlier version of the app has stored. */
export function readHome(home: IndexData | null): IndexData {
  const store = recordOf(home?.store)
  return {
    ...home,
    store: store && { ...store, store_period: readPeriods(store.store_period) },
    address: recordOf(home?.address),
    module_list: listOf(home?.module_list).map(readModule),
    topic_category: listOf(home?.topic_category),
    add_order_id: isSet(home?.add_order_id) ? String(home?.add_order_id) : undefined,
  }
}

function readModule(module: IndexModule): IndexModule {
  if (!Object.keys(module.data ?? {}).length)
    return { ...module, data: undefined }
  return module.module_key === IndexModuleKey.CATEGORY ? { ...module, data: withLists(module.data, 'advert_list') } : module
}

export async function getOrdersInProgress(options?: CallOptions) {
  return listOf(await requestClient.post<OrderInProgress[] | null>('api/order/indexorder', undefined, options))
}

/** The customer's saved address near a place; an empty record: there is none. */
export function getAddressNearby(place: { city: string, latitude: number, longitude: number }) {
  return requestClient.post<AddressRecord | { address_id?: undefined } | null>('api/index/getpositionbyaddress', place, { showError: false })
}

export function getTasteFresh(body: { store_id: string, delivery_type: DeliveryType }, options?: CallOptions) {
  return requestClient.post<TasteFreshDetail | null>('api/tastefresh/detail', body, options)
}

export const getBirthday = (city: string) => requestClient.post<BirthdayGreeting | null>('/api/user/birthday', { city }, { showError: false })
