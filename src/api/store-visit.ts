import type { DeliveryType } from '@/constants/delivery'
import type { StockStatus } from '@/constants/goods'
import type { OpenNoticeStatus, StoreTastingTab } from '@/constants/store'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { listOf, recordOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export interface FencePoint { lat: Numeric, lng: Numeric }

/** A store that is about to open. */
export interface OpenNotice {
  store_id: string
  name: string
  /** Unix seconds. */
  opening_date: number
  address: string
  status: OpenNoticeStatus
  /** The id of the topic page about the new store. */
  opening_relation_topic: string
}

/** A store, with what customers want to know before they go there. */
export interface StoreOverview {
  store_id: string
  name: string
  status: Numeric
  deliver_time: string
  /** Pictures of the business licence. */
  id_card_image_list: string[]
  /** The corners of the area that it delivers to. */
  fence: FencePoint[]
  latitude?: Numeric
  longitude?: Numeric
  address: string
  phone?: Numeric
  /** Some entries are empty. */
  store_real_photo: string[]
  delivery_type_list: { delivery_type: DeliveryType }[]
  opening_notice_list: OpenNotice[]
  show_opening_info_entry?: boolean | number
}

/** A goods that can be tasted in the store. */
export interface StoreTastingGoods {
  goods_id: string
  pic_url: string
  name: string
  recommend_reason?: string
  start_date?: string | null
  end_date?: string | null
}

/** What the store's manager recommends. */
export interface StaffPickGoods {
  goods_id: string
  pic_url: string
  name: string
  retail_price: Numeric
  top_evaluation?: { content: string } | null
}

export interface TastingDate {
  try_activity_id: string
  valid_date: string
}

/** A goods of one day's tasting. */
export interface TastingGoods {
  goods_id: string
  pic_url: string
  name: string
  retail_price: Numeric
  memo?: string[] | string
  is_lack: StockStatus
  is_new_online?: number | boolean
  warehouse_type_name?: string
  warehouse_type_color?: string
  recommend_reason?: string
  goods_rank?: { rank_id: string, name: string } | null
}

export async function getStoreOverview(store_id: string, options?: CallOptions) {
  const store = recordOf(await requestClient.post<StoreOverview | null>('/api/store/overview', { store_id }, options))
  return store && withLists(store, 'id_card_image_list', 'fence', 'store_real_photo', 'delivery_type_list', 'opening_notice_list')
}

export async function getStoreTastings(store_id: string, options?: CallOptions) {
  return listOf(await requestClient.post<StoreTastingGoods[] | null>('/api/storeTaste/index', { store_id }, options))
}

export async function getStaffPicks(body: { store_id: string, delivery_type: DeliveryType }, options?: CallOptions) {
  return listOf(await requestClient.post<StaffPickGoods[] | null>('/api/store/storemanagerrecommend', body, options))
}

export async function getTastingDates(body: { store_id: string, type: StoreTastingTab }, options?: CallOptions) {
  return listOf(await requestClient.post<TastingDate[] | null>('/api/storetaste/getdates', { ...body, version: 2 }, options))
}

export async function getTastingGoods(body: { store_id: string, try_activity_id: string }, options?: CallOptions) {
  return listOf(await requestClient.post<TastingGoods[] | null>('/api/storeTaste/daily', body, options))
}
