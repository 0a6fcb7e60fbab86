import type { Opinion } from './opinion'
import type { Dimension } from './try-goods'
import type { EvaluationForm, EvaluationSubmission, FormGoods, TagPreset, TryDimension } from '@/api/order-evaluation'
import { isSet } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'
import { newOpinion } from './opinion'
import { createDimensions, getTryGoodsState, tellGap, toTryGoodsOpinion, TryGoodsState } from './try-goods'

/** The questionnaire for a goods from a taste test. */
export interface TryGoodsFields {
  dimensions: Dimension[]
  rulesUrl?: string
  prompt?: string
}

export interface GoodsFields {
  id: string
  name: string
  picture: string
  opinion: Opinion
  presets: TagPreset[]
  trying?: TryGoodsFields
}

/** The part of the form about the store or the rider. `time`: when they served the customer. */
export interface ServiceFields {
  name: string
  time: string
  opinion: Opinion
  presets: TagPreset[]
}

/** The form in which the customer evaluates an order. */
export interface OrderForm {
  guideUrl?: string
  goodsCount: number
  isAnonymous: boolean
  goods: GoodsFields[]
  store?: ServiceFields
  rider?: ServiceFields
}

const isDimension = (entry: TagPreset | TryDimension): entry is TryDimension => 'primary_evaluation' in entry
const isPreset = (entry: TagPreset | TryDimension): entry is TagPreset => !isDimension(entry)

export function createOrderForm({ guide_map, goods_start_num, is_anonymity, goods_list, store, rider }: EvaluationForm): OrderForm {
  return {
    guideUrl: guide_map,
    goodsCount: goods_start_num,
    isAnonymous: isSet(is_anonymity),
    goods: goods_list.map(createGoodsFields),
    ...(store && { store: createServiceFields(store, store.order_finish_time) }),
    ...(rider && { rider: createServiceFields(rider, rider.push_time) }),
  }
}

function createGoodsFields({ goods_id, name, goods_pic, is_try_activity_goods, pre_evaluation, activity_detail_rule_url, taste_reply_prompt }: FormGoods): GoodsFields {
  const entries = listOf(pre_evaluation)
  return {
    id: goods_id,
    name,
    picture: goods_pic,
    opinion: newOpinion(),
    presets: entries.filter(isPreset),
    ...(isSet(is_try_activity_goods) && {
      trying: { dimensions: createDimensions(entries.filter(isDimension)), rulesUrl: activity_detail_rule_url, prompt: taste_reply_prompt },
    }),
  }
}

function createServiceFields({ name, pre_evaluation }: { name?: string, pre_evaluation?: TagPreset[] | null }, time?: string): ServiceFields {
  return { name: name ?? '', time: time ?? '', opinion: newOpinion(), presets: listOf(pre_evaluation) }
}

export function isRated({ trying, opinion }: GoodsFields) {
  return trying ? getTryGoodsState(trying.dimensions, opinion) === TryGoodsState.COMPLETE : opinion.score > 0
}

/** Returns what is missing for a goods from a taste test that is only partly evaluated, as a text for the customer. */
export function findGap({ goods }: OrderForm) {
  return goods.map(({ trying, opinion }) => trying && tellGap(trying.dimensions, opinion)).find(Boolean)
}

/** Whether something is rated, and no goods from a taste test only partly. */
export function canSubmit(form: OrderForm) {
  return !findGap(form) && (form.goods.some(isRated) || [form.store, form.rider].some(service => service?.opinion.score))
}

const words = ({ content, tags }: Opinion) => ({ content: content.trim(), pre_evaluation: tags })
const starsAndWords = (opinion: Opinion) => ({ star_num: opinion.score, pic_url: opinion.pictures, ...words(opinion) })

type OrderFields = Pick<EvaluationSubmission, 'order_id' | 'business_type'>

/** The order that a page was opened for. */
export function orderOf({ orderId = '', businessType }: { orderId?: string, businessType?: string }): OrderFields {
  return { order_id: orderId, business_type: businessType || 0 }
}

export function toSubmission({ goods, goodsCount, isAnonymous, store, rider }: OrderForm, order: OrderFields): EvaluationSubmission {
  return {
    ...order,
    is_anonymity: isAnonymous ? '1' : '0',
    goods_start_num: goodsCount,
    ...(store?.opinion.score && { store_evaluation: { satisfaction_level: 0, ...starsAndWords(store.opinion) } }),
    ...(rider?.opinion.score && { rider_evaluation: { satisfaction_level: String(rider.opinion.score), ...words(rider.opinion) } }),
    ...(goods.length && {
      goods_evaluation: goods.filter(isRated).map(({ id, opinion, trying }) => trying
        ? toTryGoodsOpinion(id, trying.dimensions, opinion)
        : { goods_id: id, ...starsAndWords(opinion), is_try_activity_goods: 0 }),
    }),
  }
}
