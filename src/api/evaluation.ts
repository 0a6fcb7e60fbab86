import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers } from '@/utils/numeric'
import { withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** A customer's review of a store or a goods. */
export interface EvaluationRecord {
  nickname?: string
  avatar?: string
  /** The picture of a frame around the avatar. */
  member_badge?: string
  /** The picture of the reviewer's rank. */
  rank_name?: string
  uid?: string
  content?: string | null
  pic_url?: string[] | null
  /** A formatted date in the lists of reviews, but Unix seconds in a store's best reviews. */
  created_time: Numeric
  /** 1: good. */
  evaluation_level?: Numeric
  /** How often the reviewer has bought. */
  ordered_count?: Numeric
  /** Picked by the chain for its quality. */
  is_selectness?: Numeric
  like_num?: Numeric
  /** Whether the current customer likes the review. */
  is_like?: Numeric
  order_goods_evaluation_id?: string
  rider_evaluation_id?: string
  /** The store's answer. */
  reply_content?: string | null
}

export interface EvaluationListPage {
  all_count: Numeric
  pic_count: Numeric
  total_page: Numeric
  /** The number of further pages, with reviews that have no text. They are loaded only if the customer wants them. */
  empty_total_page: Numeric
  /** The text of the button that loads those pages. */
  empty_evaluation_notice?: string
  evaluation_list: EvaluationRecord[]
}

export enum EvaluationFilter {
  ALL = 1,
  IMAGE,
  TIME,
  CONTENT,
  POSITIVE,
  NEUTRAL,
}

export enum EvaluationListType {
  WithWords = 1,
  All,
}

/** What every list of reviews is requested with. */
export interface EvaluationQuery {
  order: EvaluationFilter
  by_time: 0
  count: number
  page: number
  type: EvaluationListType
  /** When the list was opened, so that reviews written later don't shift its pages, in ms. */
  start_time: number
  city: string
}

export interface StoreTopEvaluation {
  evaluation_count: number
  star_rate: number
  evaluation_info: EvaluationRecord[]
}

export async function getStoreEvaluations(body: EvaluationQuery & { store_id: string }, options?: CallOptions) {
  return withLists(await requestClient.post<EvaluationListPage | null>('api/store/evaluationlist/', body, options), 'evaluation_list')
}

export async function getGoodsEvaluations(body: EvaluationQuery & { h6_uuid: string }, options?: CallOptions) {
  return withLists(await requestClient.post<EvaluationListPage | null>('api/evaluation/goodslist/', body, options), 'evaluation_list')
}

/** A store's rating and its best reviews. */
export async function getStoreTopEvaluation(store_id: string, options?: CallOptions) {
  const best = await requestClient.post<StoreTopEvaluation | null>('/api/store/topevaluaiton', { store_id }, options)
  return withNumbers(withLists(best, 'evaluation_info'), 'evaluation_count', 'star_rate')
}

export function likeEvaluation(body: { is_like: 0 | 1, order_goods_evaluation_id?: string, rider_evaluation_id?: string }) {
  return requestClient.write('api/evaluation/like', body)
}
