import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { BusinessType, GoodsSortField, SortOrder } from '@/constants/goods'
import type { StoreStatus } from '@/constants/store'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withLists } from '@/utils/request/answer'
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
  /** A tap on a primary category that has a link opens the link instead of the category. */
  appid?: string
  path?: string
  pathurl?: string
  banner_list?: CategoryBanner[] | null
}

/** A notice from the store, such as that it is closed, for customers who are about to choose goods. */
export interface StoreStatusTip {
  title: string
  tip: string
  status: StoreStatus
  is_only_delivery?: Numeric | boolean
  is_show?: Numeric
}

export interface CategoryIndex {
  category_list: Category[]
  /** The secondary categories of the requested primary category. */
  sub_category_list: Category[]
  /** The secondary categories of goods that are sent nationwide. If missing, `sub_category_list` contains them too. */
  nationwide_category_list?: Category[]
  store?: { status_tip?: StoreStatusTip | null } | null
}

export interface PlaceOfSale {
  store_id: string
  delivery_type: DeliveryType
}

export async function getCategoryIndex(body: PlaceOfSale & {
  category_id: string
  longitude: string
  latitude: string
  has_half_day: 0 | 1
}, options?: CallOptions) {
  const index = withLists(await requestClient.post<CategoryIndex | null>('api/store/index', body, options), 'category_list', 'sub_category_list')
  const { nationwide_category_list } = index
  return { ...index, nationwide_category_list: Array.isArray(nationwide_category_list) ? nationwide_category_list : undefined }
}

/** All goods of a list that the customer can filter and sort. */
export interface FilteredGoods {
  list: GoodsItem[]
  /** Every way in which at least one of the goods is sold. */
  business_type: BusinessType[]
  /** Not a title, but a picture that explains delivery by parcel. */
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

export async function getCategoryGoods(body: PlaceOfSale & GoodsFilterBody & { category_id: string, promotion_category: 0 }, options?: CallOptions) {
  return withLists(await requestClient.post<FilteredGoods | null>('api/store/categorygoods', body, options), 'list', 'business_type')
}
