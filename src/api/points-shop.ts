import type { GoodsDetail } from './goods-detail'
import type { DeliveryType } from '@/constants/delivery'
import type { CouponTerms } from '@/utils/coupon-worth'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

/** What the points shop offers, as the services number it. */
export enum PointsExchangeType {
  /** Goes into the cart. */
  GOODS = 1,
  COUPON = 2,
  /** A code for a shop of another brand. */
  CODE = 3,
}

/** What an exchange has to know of a goods, coupon or code of the points shop. */
export interface PointsItem {
  items_id: Numeric
  score_num?: Numeric
  /** To be paid at the checkout beside the points. */
  other_price?: Numeric
  /** 1: restocked soon, 2: no longer offered. */
  is_lack?: Numeric
  /** Pieces that the member has; the list of what was exchanged has them under the other name. */
  user_num?: Numeric
  exchange_num?: Numeric
}

/** A goods of the points shop, or a code for another brand's. */
export interface PointsGoods extends PointsItem {
  name: string
  pic_url: string
  desc?: string
  /** What it costs without points. */
  retail_price?: Numeric
  /** Either of them marks a new one. */
  is_new?: Numeric | boolean
  is_new_online?: Numeric | boolean
}

export interface PointsCoupon extends PointsItem, CouponTerms {
  id: Numeric
  name: string
  /** Until when it can be used; the first holds when both are there. */
  week_tip?: string
  use_time?: string
  coupon_note?: string
  use_note?: string
  /** Where it can be used. */
  app_pathurl?: string
}

/** The codes are what another brand's shop takes. */
export interface ExchangedGoods extends PointsGoods { codes?: string }

/** A member level, as the points shop shows it. */
export interface PointsRank {
  rank_id: number
  rank_name: string
  card_url: string
  /** Behind the page. */
  bg_url: string
  level_color: string
  level_color1: string
  upgrade_energy: Numeric
}

/** The member's points. */
export interface PointsSummary {
  score?: Numeric
  /** What can be spent now; the rest is locked until the member joins the programme. */
  valid_score?: Numeric
  /** 0: not joined. */
  current_level_id?: number
  current_energy?: Numeric
  expired_score?: Numeric
  /** Unix seconds. */
  expired_score_time?: Numeric
  before_expired_score?: Numeric
  /** A picture. */
  score_rule_url?: string
}

export interface PointsShopHome {
  score_card: PointsSummary
  /** From the lowest level up. */
  rank_list?: PointsRank[]
  /** Shown when the level that was asked for is not in the list. The services spell it so. */
  defalut_rank_info?: PointsRank
  /** Whether the city has levels. */
  is_city_rank?: boolean | Numeric
  /** A picture of the rules. */
  popup_url?: string
  advert?: { pic_url: string, path: string }[]
  /** The first one stands for all, here and below. */
  score_type?: { score_type: Numeric, name: string }[]
  category_list?: { category_id: Numeric, name: string }[]
}

export interface MyExchangeInfo {
  /** In the cart, still to be paid for. */
  goods_list?: ExchangedGoods[]
  /** Not used yet. */
  coupon_list?: PointsCoupon[]
  /** Codes of other brands. */
  cross_goods_list?: ExchangedGoods[]
}

/** What the page of a goods for points tells of it; the services may leave out anything. */
export interface PointsGoodsDetail extends PointsItem, Pick<GoodsDetail, 'name' | 'pic_url_more' | 'sellpoint_summary' | 'ingredient' | 'nutrient' | 'is_new' | 'tag' | 'memo' | 'desc' | 'book_config' | 'goods_rank' | 'wechat_banner' | 'wechat_link' | 'tm_file_list' | 'video_long' | 'pic_url_detail' | 'brand_introduction' | 'price_description'> {
  retail_price?: Numeric
  /** Stands in the place of the button that would exchange it. */
  button_text?: string
  /** A `PointsExchangeType`. */
  source_type?: Numeric
}

export interface PointsExchangeRule {
  /** Of the offer. */
  activity_time: string
  /** Pieces for one member. */
  exchange_num_limit: Numeric
  desc?: string
}

interface PointsShopPlace {
  store_id: string
  delivery_type: DeliveryType
}

export interface PointsListFields extends PointsShopPlace {
  type: PointsExchangeType
  score_type: Numeric
  label_type: number
  category_id: Numeric
  goods_name: string
  rank_id: number
}

export async function getPointsShopHome(body: PointsShopPlace & { city: string, mobile: string, rank_id: number }, options?: CallOptions) {
  const home = await requestClient.post<PointsShopHome | null>('api/scoreactivity/index/', body, options)
  // Without a level the service may leave out everything.
  if (!home?.score_card)
    return null
  const readRank = (rank: PointsRank) => ({ ...rank, rank_id: Number(rank.rank_id) })
  return {
    ...home,
    score_card: withNumbers(home.score_card, 'current_level_id') satisfies PointsSummary,
    rank_list: home.rank_list?.map(readRank),
    defalut_rank_info: home.defalut_rank_info && readRank(home.defalut_rank_info),
  }
}

/** `user_total`: how many things the member has exchanged. */
export async function getScoreActivityList<Item extends PointsItem = PointsGoods>(body: PointsListFields, options?: CallOptions) {
  const answer = await requestClient.post<{ goods_list?: Item[], user_total?: Numeric } | null>('api/scoreactivity/list/', body, options)
  return { goods_list: answer?.goods_list ?? [], user_total: Number(answer?.user_total) || 0 }
}

export type PointsShopAnswer = NonNullable<Awaited<ReturnType<typeof getPointsShopHome>>>

export async function getMyExchange(body: PointsShopPlace, options?: CallOptions) {
  return requestClient.post<MyExchangeInfo | null>('api/scoreactivity/myexchange/', body, options)
}

interface PointsDetailBody extends PointsShopPlace {
  items_id: string
  city?: string
  latitude?: Numeric
  longitude?: Numeric
}

export function getPointsGoodsDetail(body: PointsDetailBody, options?: CallOptions) {
  return requestClient.post<{ score_activity_items?: PointsGoodsDetail | null, exchange_desc?: PointsExchangeRule | null } | null>('api/scoreactivity/detail', body, options)
}

interface PointsItemBody extends PointsShopPlace { items_id: Numeric }

/** Without `showError` the caller tells why the service refused; a lost connection or login is told in any case. */
export function exchangeScoreActivity(body: PointsItemBody & { city: string }, showError = true) {
  return requestClient.write('api/scoreactivity/exchange/', body, { showError, tellNoAnswer: true, tellLoginLost: true })
}

export function cancelScoreActivityExchange(body: PointsItemBody & { quantity: number }) {
  return requestClient.write('api/scoreactivity/cancelexchange/', body)
}
