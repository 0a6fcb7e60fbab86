import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { BusinessType, GoodsSortField, SortOrder } from '@/constants/goods'
import type { StoreStatus } from '@/constants/store'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export interface CategoryBanner {
  category_banner_id: string
  pic_url: string
  path?: string
  pathurl?: string
  appid?: string
  sort?: Numeric
}

export interface Category {
  category_id: string
  name: string
  /** A primary category without one is not shown. */
  icon_url?: string
  /** A category with a target opens that. */
  appid?: string
  path?: string
  pathurl?: string
  banner_list?: CategoryBanner[] | null
}

/** What the store wants to say before the customer chooses goods. */
export interface StoreStatusTip {
  title: string
  tip: string
  status: StoreStatus
  is_only_delivery?: Numeric | boolean
  is_show?: Numeric
}

export interface CategoryIndex {
  category_list?: Category[] | null
  /** Secondary categories of the primary one that was asked for. */
  sub_category_list?: Category[] | null
  /** The same for goods that are sent nationwide. */
  nationwide_category_list?: Category[] | null
  store?: { status_tip?: StoreStatusTip | null } | null
}

export interface PlaceOfSale {
  store_id: string
  delivery_type: DeliveryType
}

export function getCategoryIndex(body: PlaceOfSale & {
  category_id: string
  longitude: string
  latitude: string
  has_half_day: 0 | 1
}, options?: CallOptions) {
  return requestClient.post<CategoryIndex>('api/store/index', body, options)
}

/** All goods of a list that the customer can filter and sort. */
export interface FilteredGoods {
  list?: GoodsItem[] | null
  /** The ways in which some of the goods are sold. */
  business_type?: BusinessType[] | null
  /** A picture that tells about parcels. */
  category_title?: string
  is_show_nationwide_hint?: Numeric | boolean
}

export interface GoodsFilterBody {
  sort_field?: GoodsSortField
  sort_type?: SortOrder
  /** -1: nothing was chosen yet. */
  business_type: BusinessType | -1
  latitude: number
  longitude: number
}

export function getCategoryGoods(body: PlaceOfSale & GoodsFilterBody & { category_id: string, promotion_category: 0 }, options?: CallOptions) {
  return requestClient.post<FilteredGoods>('api/store/categorygoods', body, options)
}
