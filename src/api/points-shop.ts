import type { GoodsDetail } from './goods-detail'
import type { DeliveryType } from '@/constants/delivery'
import type { CouponTerms } from '@/utils/coupon-worth'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers } from '@/utils/numeric'
import { recordOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** The kinds of things that the points shop offers. */
export enum PointsExchangeType {
  /** Goes into the cart. */
  GOODS = 1,
  COUPON = 2,
  /** A code for a shop of another brand. */
  CODE = 3,
}

/** The fields that an exchange needs of any goods, coupon or code in the points shop. */
export interface PointsItem {
  items_id: Numeric
  score_num?: Numeric
  /** The money to pay at the checkout, in addition to the points. */
  other_price?: Numeric
  /** 1: restocked soon, 2: no longer offered. */
  is_lack?: Numeric
  /** How many pieces the member has: `exchange_num` in the answer of `getMyExchange`, `user_num` in all others. */
  user_num?: Numeric
  exchange_num?: Numeric
}

/** A goods of the points shop, or a code for another brand's shop. */
export interface PointsGoods extends PointsItem {
  name: string
  pic_url: string
  desc?: string
  /** What it costs without points. */
  retail_price?: Numeric
  /** The goods is new if either of these is set. */
  is_new?: Numeric | boolean
  is_new_online?: Numeric | boolean
}

export interface PointsCoupon extends PointsItem, CouponTerms {
  id: Numeric
  name: string
  /** Until when the coupon can be used. If both are set, `week_tip` is shown. */
  week_tip?: string
  use_time?: string
  coupon_note?: string
  use_note?: string
  /** The page that opens when the customer wants to use the coupon. */
  app_pathurl?: string
}

/** A goods or code that the member has exchanged. `codes` contains the codes for the other brand's shop. */
export interface ExchangedGoods extends PointsGoods { codes?: string }

/** A member level, as the points shop shows it. */
export interface PointsRank {
  rank_id: number
  rank_name: string
  card_url: string
  /** The background picture of the page. */
  bg_url: string
  level_color: string
  level_color1: string
  upgrade_energy: Numeric
}

/** The member's points. */
export interface PointsSummary {
  score?: Numeric
  /** The points that can be spent now. The others are locked until the customer joins the member programme. */
  valid_score?: Numeric
  /** 0: the customer has not joined the member programme. */
  current_level_id?: number
  current_energy?: Numeric
  expired_score?: Numeric
  /** Unix seconds. */
  expired_score_time?: Numeric
  before_expired_score?: Numeric
  /** A picture of the rules for points. */
  score_rule_url?: string
}

export interface PointsShopHome {
  score_card: PointsSummary
  /** From the lowest level up. */
  rank_list: PointsRank[]
  /** The level to show if the requested one is not in `rank_list`. The services misspell the name like this. */
  defalut_rank_info?: PointsRank
  /** Whether the city has levels. */
  is_city_rank?: boolean | Numeric
  /** The picture in the popup that explains points. A tap on it opens the rules. */
  popup_url?: string
  advert: { pic_url: string, path: string }[]
  /** The first entry means "all", here and in `category_list`. */
  score_type: { score_type: Numeric, name: string }[]
  category_list: { category_id: Numeric, name: string }[]
}

export interface MyExchangeInfo {
  /** Goods in the cart, still to be paid for. */
  goods_list: ExchangedGoods[]
  /** Coupons that are not used yet. */
  coupon_list: PointsCoupon[]
  /** Codes for the shops of other brands. */
  cross_goods_list: ExchangedGoods[]
}

/** A goods or code of the points shop, for its own page. The services may leave out any field. */
export interface PointsGoodsDetail extends PointsItem, Pick<GoodsDetail, 'name' | 'pic_url_more' | 'sellpoint_summary' | 'ingredient' | 'nutrient' | 'is_new' | 'tag' | 'memo' | 'desc' | 'book_config' | 'goods_rank' | 'wechat_banner' | 'wechat_link' | 'tm_file_list' | 'video_long' | 'pic_url_detail' | 'brand_introduction' | 'price_description'> {
  retail_price?: Numeric
  /** If set, the page shows this text in place of the exchange button. */
  button_text?: string
  /** A `PointsExchangeType`. */
  source_type?: Numeric
}

export interface PointsExchangeRule {
  /** When the offer is valid, in words. */
  activity_time: string
  /** How many pieces each member can have. */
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
  const home = withLists(await requestClient.post<PointsShopHome | null>('api/scoreactivity/index/', body, options), 'rank_list', 'advert', 'score_type', 'category_list')
  // For a customer without a member level, the answer may lack every field.
  if (!home.score_card)
    return null
  const readRank = (rank: PointsRank) => ({ ...rank, rank_id: Number(rank.rank_id) })
  return {
    ...home,
    score_card: withNumbers(home.score_card, 'current_level_id') satisfies PointsSummary,
    rank_list: home.rank_list.map(readRank),
    defalut_rank_info: home.defalut_rank_info && readRank(home.defalut_rank_info),
  }
}

/** `user_total`: how many things the member has exchanged. */
export async function getScoreActivityList<Item extends PointsItem = PointsGoods>(body: PointsListFields, options?: CallOptions) {
  const { goods_list, user_total } = withLists(await requestClient.post<{ goods_list: Item[], user_total?: Numeric } | null>('api/scoreactivity/list/', body, options), 'goods_list')
  return { goods_list, user_total: Number(user_total) || 0 }
}

export type PointsShopAnswer = NonNullable<Awaited<ReturnType<typeof getPointsShopHome>>>

export async function getMyExchange(body: PointsShopPlace, options?: CallOptions) {
  return withLists(await requestClient.post<MyExchangeInfo | null>('api/scoreactivity/myexchange/', body, options), 'goods_list', 'coupon_list', 'cross_goods_list')
}

interface PointsDetailBody extends PointsShopPlace {
  items_id: string
  city?: string
  latitude?: Numeric
  longitude?: Numeric
}

export async function getPointsGoodsDetail(body: PointsDetailBody, options?: CallOptions) {
  const answer = await requestClient.post<{ score_activity_items?: PointsGoodsDetail | null, exchange_desc?: PointsExchangeRule | null } | null>('api/scoreactivity/detail', body, options)
  return { score_activity_items: recordOf(answer?.score_activity_items), exchange_desc: recordOf(answer?.exchange_desc) }
}

interface PointsItemBody extends PointsShopPlace { items_id: Numeric }

/**
 * If `showError` is false, the caller has to tell the customer why the service refused. The request client always tells
 * them of a lost connection or login.
 */
export function exchangeScoreActivity(body: PointsItemBody & { city: string }, showError = true) {
  return requestClient.write('api/scoreactivity/exchange/', body, { showError, tellNoAnswer: true, tellLoginLost: true })
}

export function cancelScoreActivityExchange(body: PointsItemBody & { quantity: number }) {
  return requestClient.write('api/scoreactivity/cancelexchange/', body)
}
