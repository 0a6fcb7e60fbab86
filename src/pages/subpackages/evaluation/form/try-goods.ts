import type { Opinion } from './opinion'
import type { DimensionAnswer, SubItemAnswer, TryDimension, TryGoodsOpinion, TrySubItem } from '@/api/order-evaluation'
import { countCharacters } from '@/utils/count-characters'
import { toNumber } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'

export enum TryGoodsState {
  NOT_RATED = 1,
  PARTLY_RATED,
  SUB_ITEMS_MISSING,
  COMPLETE,
}

/** One question about a goods from a taste test. The customer answers with stars, or chooses from the options. */
export interface Question {
  name: string
  options: string[]
  isMultiple: boolean
  stars: number
  chosen: string[]
}

/** One aspect of the goods, such as its flavour. */
export interface Dimension {
  name: string
  hasOptions: boolean
  stars: number
  questions: Question[]
}

const WITH_OPTIONS = 2
const MULTIPLE = 2

/** Creates the questionnaire. Saved `answers` are filled in; they have the order of the dimensions and questions. */
export function createDimensions(dimensions?: TryDimension[] | null, answers?: DimensionAnswer[] | null): Dimension[] {
  return listOf(dimensions).map(({ primary_evaluation, type, sub_evaluation }, place) => ({
    name: primary_evaluation,
    hasOptions: toNumber(type) === WITH_OPTIONS,
    stars: toNumber(answers?.[place]?.star_num),
    questions: listOf(sub_evaluation).map((item, at) => createQuestion(item, answers?.[place]?.sub_evaluation?.[at])),
  }))
}

function createQuestion({ name, type, sub_evaluation }: TrySubItem, answer?: SubItemAnswer): Question {
  return {
    name,
    options: listOf(sub_evaluation),
    isMultiple: toNumber(type) === MULTIPLE,
    stars: toNumber(answer?.star_num),
    chosen: listOf(answer?.sub_evaluation),
  }
}

const findOpenQuestion = ({ hasOptions, questions }: Dimension) => questions.find(({ chosen, stars }) => !(hasOptions ? chosen.length : stars))

type Words = Pick<Opinion, 'content' | 'pictures'>

/**
 * Tells how far the customer has evaluated the goods. A text or pictures without stars count as partly rated: they are
 * sent only with stars, and would get lost. A goods without dimensions can't be rated.
 */
export function getTryGoodsState(dimensions: Dimension[], { content, pictures }: Words) {
  if (!dimensions.length)
    return TryGoodsState.NOT_RATED
  const rated = dimensions.filter(({ stars }) => stars)
  if (!rated.length)
    return content.trim() || pictures.length ? TryGoodsState.PARTLY_RATED : TryGoodsState.NOT_RATED
  if (rated.length < dimensions.length)
    return TryGoodsState.PARTLY_RATED
  return dimensions.some(findOpenQuestion) ? TryGoodsState.SUB_ITEMS_MISSING : TryGoodsState.COMPLETE
}

/** Returns what is missing in an evaluation that the customer has begun, as a text. Empty if nothing is missing. */
export function tellGap(dimensions: Dimension[], words: Words) {
  switch (getTryGoodsState(dimensions, words)) {
    case TryGoodsState.PARTLY_RATED:
      return `请为“${dimensions.find(({ stars }) => !stars)?.name}”打分`
    case TryGoodsState.SUB_ITEMS_MISSING:
      return `请评价“${dimensions.map(findOpenQuestion).find(Boolean)?.name}”`
    default:
      return ''
  }
}

export function toTryGoodsOpinion(goods_id: string, dimensions: Dimension[], { content, pictures }: Words): TryGoodsOpinion {
  return {
    goods_id,
    content: content.trim(),
    pic_url: pictures,
    is_try_activity_goods: 1,
    pre_evaluation: dimensions.filter(({ stars }) => stars).map(({ name, hasOptions, stars, questions }) => ({
      primary_evaluation: name,
      star_num: stars,
      sub_evaluation: questions.map(({ name, chosen, stars }) => hasOptions ? { name, sub_evaluation: chosen } : { name, star_num: stars }),
    })),
  }
}

const ENOUGH_CHARACTERS = 50
const ENOUGH_PICTURES = 3

/** Returns advice for a better review of a goods from a taste test, or an empty text if the review is good enough. */
export function getTryGoodsHint(content: string, pictureCount: number) {
  const length = countCharacters(content)
  const missingPictures = ENOUGH_PICTURES - pictureCount
  if (length < ENOUGH_CHARACTERS) {
    return missingPictures > 0
      ? `您的评价还需补充${ENOUGH_CHARACTERS - length}字和${missingPictures}张图片， 建议完善后再提交吧！`
      : `您的评价目前为${length}字，距离50字还差一些哦。 建议补充后再提交吧！`
  }
  return missingPictures > 0 ? '您的评价还未达到3张的要求。 建议补足图片后再提交吧！' : ''
}
