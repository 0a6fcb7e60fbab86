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

/** Everything that the home tab shows. Any field may be missing. */
export interface IndexData {
  store?: HomeStore | null
  /** The address that the service assumes for the customer. Its id is "0" if it is a position, not a saved address. */
  address?: HomeAddress | null
  last_order_address?: AddressRecord | null
  module_list?: IndexModule[] | null
  pop_ad?: Advert | null
  icon_ad?: Advert | null
  taste_fresh?: TasteFreshDetail | null
  /** The tabs of the recommendations. */
  topic_category?: IndexTopicCategory[] | null
  theme_color?: string | null
  /** The paid order to which the customer is adding more goods at the moment. */
  add_order_id?: string | null
}

export interface HomeStore extends StoreRecord {
  /** The delivery type that the service chose. It may differ from the requested one. */
  service_type?: DeliveryType
  store_period?: StorePeriod[] | null
  search_keywords?: SearchKeyword[] | null
  /** A picture above the modules, and the larger one that opens with a tap on it. */
  notice_banner?: string
  notice_image?: string
  /** Whether to ask the customer to save their location as an address. */
  is_add_address?: boolean
}

export interface HomeAddress extends AddressRecord {
  name?: string
}

/** A day for which the customer can book a period to get or collect the goods. */
export interface StorePeriod {
  /** As the customer reads it, such as "今天(12月25日)". */
  date: string
  /** The calendar day, such as "2026-12-25". */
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
  /** A page of the app. It may contain "scene=", followed by a scene code. */
  path?: string | null
  pathurl?: string | null
  appid?: string | null
  /** Sent back when the customer closes the advert, so that the service can decide whether to show it again. */
  end_time?: Numeric
  show_limit?: Numeric
  /** Only for banners: the colour or the picture that the page shows behind the banner. */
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

/** The goods that a new customer can try at a special price. */
export interface TasteFreshDetail {
  bill?: {
    bill_id: string
    taste_fresh_name: string
    activity_desc: string
    /** 1: the customer can't try any more goods today. */
    today_taste_fresh_times?: Numeric
  } | null
  goods_list: GoodsItem[]
}

export interface NewUserInfo {
  coupon?: NewUserCoupon[] | null
  config?: { title: string, sub_title: string } | null
  /** Why the customer did not get the gift that they asked for. */
  error?: { msg: string, mobile?: string } | null
}

export interface NewUserCoupon {
  coupon_id: string
  amount: Numeric
  use_amount: Numeric
  status: CouponReceiveStatus
  /** Whether the coupon can already be used. */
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
  /** The colours of the member's level, for a gradient from the first to the second. */
  level_color?: string | null
  level_color1?: string | null
}

/** Puts an empty list where the service sends `null`, as for the `period` of a day without free times. */
export const readPeriods = (days?: StorePeriod[] | null) => listOf(days).map(day => withLists(day, 'period'))

export async function getIndexData(body: object, options?: CallOptions) {
  return readHome(await requestClient.post<IndexData | null>('/apiv2/index/getdata', body, options))
}

/** Reads the service's answer, or a home that the phone has stored, perhaps from an earlier version of the app. */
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

/** Finds the customer's saved address near a place. The answer is an empty record if there is none. */
export function getAddressNearby(place: { city: string, latitude: number, longitude: number }) {
  return requestClient.post<AddressRecord | { address_id?: undefined } | null>('api/index/getpositionbyaddress', place, { showError: false })
}

export function getTasteFresh(body: { store_id: string, delivery_type: DeliveryType }, options?: CallOptions) {
  return requestClient.post<TasteFreshDetail | null>('api/tastefresh/detail', body, options)
}

export const getBirthday = (city: string) => requestClient.post<BirthdayGreeting | null>('/api/user/birthday', { city }, { showError: false })
