import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { listOf, recordOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** The tags and the placeholder text that the form offers for one score. */
export interface TagPreset {
  /** The score of a goods or a store. */
  star_num?: Numeric
  /** The score of a rider. 1: good, 2: bad, 3: fair. */
  satisfaction_level?: Numeric
  pre_evaluation?: string[]
  reply_prompt?: string
}

/** One aspect of a goods from a taste test, such as its flavour, with the questions about it. */
export interface TryDimension {
  primary_evaluation: string
  /** "1": its questions are answered with stars; "2": with options. */
  type: Numeric
  sub_evaluation?: TrySubItem[]
}

export interface TrySubItem {
  name: string
  /** 2: several options may be chosen. */
  type: Numeric
  sub_evaluation?: string[]
}

/** The customer's stars for one dimension, and their answers to its questions. */
export interface DimensionAnswer {
  primary_evaluation: string
  star_num: Numeric
  sub_evaluation?: SubItemAnswer[]
}

export interface SubItemAnswer {
  name: string
  star_num?: Numeric
  /** The chosen options. */
  sub_evaluation?: string[]
}

/** An order that waits to be evaluated. */
export interface PendingEvaluationOrder {
  order_id: string
  business_type?: Numeric
  order_time: string
  goods_list: { goods_pic: string, goods_name: string, is_try_activity_goods: Numeric }[] | null
  store?: { name?: string } | null
  rider?: { name?: string, push_time?: string } | null
}

interface RatedSubject {
  name?: string
  content?: string
  reply_content?: string
}

export interface RatedGoods extends RatedSubject {
  goods_id: string
  goods_pic: string
  is_try_activity_goods: Numeric
  star_num?: Numeric
  /** Only for a goods from a taste test. "0": the evaluation is under review, "1": accepted, "2": not accepted. */
  status?: Numeric
  /** The chosen tags. For a goods from a taste test: the answers. */
  pre_evaluation?: (string | DimensionAnswer)[]
  evaluation_pic?: string[]
}

export interface RatedStore extends RatedSubject {
  star_num: Numeric
  pre_evaluation?: string[]
  pic_url?: string[]
}

export interface RatedRider extends RatedSubject {
  delivery_time?: string
  satisfaction_level: Numeric
  pre_evaluation?: string[]
}

/** What a customer has said about an order. */
export interface RatedEvaluation {
  order_id: string
  /** Unix seconds. */
  updated_time: Numeric
  goods_evaluation?: RatedGoods[]
  store_evaluation?: RatedStore | null
  rider_evaluation?: RatedRider | null
}

export enum EvaluationTab {
  Pending = 1,
  Rated,
}

interface CentreRows {
  [EvaluationTab.Pending]: PendingEvaluationOrder
  [EvaluationTab.Rated]: RatedEvaluation
}

/** Loads the orders to evaluate, or the evaluations. Leave `page` out for the first page. */
export async function getEvaluationCenter<Tab extends EvaluationTab>(body: { tab: Tab, page?: number }, options?: CallOptions) {
  return listOf(await requestClient.post<CentreRows[Tab][] | null>('api/evaluation/center/', body, options))
}

/** One goods of an order, with what the form offers to say about it. */
export interface FormGoods {
  goods_id: string
  name: string
  goods_pic: string
  is_try_activity_goods: Numeric
  /** The presets for each score. For a goods from a taste test: its dimensions. */
  pre_evaluation?: (TagPreset | TryDimension)[] | null
  activity_detail_rule_url?: string
  taste_reply_prompt?: string
}

export interface EvaluationForm {
  /** A picture that tells how to write a good review. */
  guide_map?: string
  goods_start_num: number
  is_anonymity?: Numeric | boolean
  goods_list: FormGoods[]
  store?: { name?: string, order_finish_time?: string, pre_evaluation?: TagPreset[] | null } | null
  rider?: { name?: string, push_time?: string, pre_evaluation?: TagPreset[] | null } | null
}

export interface RiderOpinion {
  satisfaction_level: string
  content: string
  /** The chosen tags. */
  pre_evaluation: string[]
}

export interface StoreOpinion extends Omit<RiderOpinion, 'satisfaction_level'> {
  satisfaction_level: 0
  star_num: number
  pic_url: string[]
}

export interface GoodsOpinion extends Omit<StoreOpinion, 'satisfaction_level'> {
  goods_id: string
  is_try_activity_goods: 0
}

export interface TryGoodsOpinion {
  goods_id: string
  content: string
  pic_url: string[]
  is_try_activity_goods: 1
  pre_evaluation: DimensionAnswer[]
}

export interface EvaluationSubmission {
  order_id: string
  business_type: string | 0
  is_anonymity: Numeric | boolean
  goods_start_num: number
  store_evaluation?: StoreOpinion
  rider_evaluation?: RiderOpinion
  goods_evaluation?: (GoodsOpinion | TryGoodsOpinion)[]
}

export async function getEvaluationForm(body: Pick<EvaluationSubmission, 'order_id' | 'business_type'>, options?: CallOptions) {
  const form = recordOf(await requestClient.post<EvaluationForm | null>('api/evaluation/evaluationedit/', body, options))
  return form && { ...withLists(form, 'goods_list'), store: recordOf(form.store), rider: recordOf(form.rider) }
}

export const addEvaluation = (body: EvaluationSubmission) => requestClient.write('api/evaluation/add/', body)

/** A goods from a taste test, with the customer's evaluation of it. */
export interface SavedTryGoods {
  goods_id: string
  name: string
  goods_pic_url: string
  content?: string | null
  pic_url?: string[] | null
  is_anonymity: Numeric | boolean
  goods_start_num: number
  order_goods_evaluation_id: string
  guide_map?: string
  activity_detail_rule_url?: string
  taste_reply_prompt?: string
  pre_evaluation?: TryDimension[] | null
  /** The saved answers, in the order of the dimensions. The spelling mistake is the service's. */
  user_pre_evaluaiotn?: DimensionAnswer[] | null
}

export async function getSavedTryGoods(body: { order_id: string, goods_id: string }, options?: CallOptions) {
  return recordOf(await requestClient.post<SavedTryGoods | null>('/api/evaluation/goodsedit', body, options))
}

export function updateEvaluation(body: EvaluationSubmission & { order_goods_evaluation_id: string }) {
  return requestClient.write('/api/evaluation/update', body)
}

export async function getStorePresets(store_id: string) {
  return listOf(await requestClient.post<TagPreset[] | null>('/api/store/preevaluation/', { store_id }))
}

/** Adds a review of a store that belongs to no order. */
export function addStoreEvaluation(body: Omit<StoreOpinion, 'satisfaction_level'> & { store_id: string }) {
  return requestClient.write('/api/store/addevaluation/', body)
}
