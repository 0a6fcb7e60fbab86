import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { BusinessType } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { themeColors } from '@/constants/theme'
import { withNumbers } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** Where a picture of a topic leads. */
export interface TopicLink {
  path?: string | null
  path_url?: string | null
  appid?: string | null
}

export interface TopicInfo {
  name?: string | null
  css_style: string
  /** The background colour of the page and of its tab bar. */
  bkg_color?: string
  /** The colour of the current tab's text. */
  font_color?: string
  top_pic_url?: string
  video?: string
  ad_data?: { related_topic_pic_url?: string, list?: (TopicLink & { ad_img_url: string })[] } | null
  /** The customer has already taken the coupon with the `coupon_id`. */
  has_coupon?: Numeric | boolean
  coupon_id?: string
  coupon_pic_url?: string
  coupon_has_picurl?: string
  bottom_pic_url?: string
  share_pic_url?: string
  /** The `business_type` that all goods of the topic have in common. */
  default_business_type?: BusinessType
}

export interface TopicCategory extends TopicLink {
  topic_category_id: string
  category_name?: string
  css_style?: string
  pic_url?: string
  banner_url?: string
  list: GoodsItem[]
}

/** `updateGoodsInfoInCache` writes the cart's counts into this cached answer, and relies on its shape. */
export interface TopicGoods { category: TopicCategory[] }

export interface TopicBody {
  store_id: string
  topic_id: string
  delivery_type: DeliveryType
}

type Place = Record<'city' | 'latitude' | 'longitude', number | string>

/** The first part of each topic's query key. */
export const TOPIC = '/api/topic/topic'

export async function getTopic(body: TopicBody, options?: CallOptions): Promise<TopicInfo | null> {
  const topic = await requestClient.post<TopicInfo | null>('api/topic/topic', body, options)
  // The page needs a background colour, because the names of its sections are white.
  return topic && { ...withNumbers(topic, 'default_business_type'), css_style: String(topic.css_style ?? ''), bkg_color: topic.bkg_color || themeColors.green.green10 }
}

export async function getTopicGoods(body: TopicBody & Place, options?: CallOptions): Promise<TopicGoods> {
  const answer = await requestClient.post<Partial<TopicGoods> | null>('api/topic/index', body, options)
  return { category: listOf(answer?.category).map(one => ({ ...one, css_style: String(one.css_style ?? ''), list: listOf(one.list) })) }
}

/** Takes the coupon of a topic. The answer is 1 if the customer has got it. */
export const takeTopicCoupon = (body: { voucher_id: string, city: string }) => requestClient.write<Numeric>('api/voucher/qzsendcoupon', body)

export type ZoneGoods = GoodsItem & { category_orderby?: Numeric }

export async function getFirstPurchaseZone(body: Omit<TopicBody, 'topic_id'>, options?: CallOptions) {
  return listOf(await requestClient.post<ZoneGoods[] | null>('api/promotionrule/promotionzone', body, options))
}

/** Pictures that announce a new store, and from when until when to show them, in Unix seconds. */
export interface StoreOpening {
  opening_banner?: string[] | null
  opening_banner_start_date?: Numeric
  opening_banner_end_date?: Numeric
}

export function getStoreOpening(storeId: string, options?: CallOptions) {
  return requestClient.post<StoreOpening | null>('/api/store/openinginfo', { store_id: storeId }, options)
}
