/*
 * Takes a member's opinions about an order from the form to the finished record. getCentre lists
 * the orders that still wait and the evaluations already written, getForm offers the questions for
 * a waiting order, and addEvaluation saves the answers. An opinion can go to two places:
 * chain.evaluations keeps the member's record, and chain.reviews receives the review of a goods or
 * store. Goods that were tried are kept under review first, and during that time getSavedGoods and
 * updateGoods let the member change the opinion. addStoreReview works without an order.
 */
import type { EvaluationForm, EvaluationSubmission, PendingEvaluationOrder, RatedEvaluation, RatedGoods, SavedTryGoods, StoreOpinion } from '../../src/api/order-evaluation'
import type { CallContext, Calls } from '../core'
import type { Evaluation, FinishedOrder, KeptGoodsOpinion } from '../data/evaluations'
import type { Member } from '../data/members'
import { fileUrl, Refusal } from '../core'
import { isoMinute } from '../data/days'
import { GOODS_PRESETS, QUESTIONNAIRE, RIDER_PRESETS, STORE_PRESETS } from '../data/evaluation-presets'
import { ReviewStatus } from '../data/evaluations'
import { pageOf } from '../records'
import { goodsPicture } from './goods-record'

/** What members say about their orders, and about stores. */
export const evaluationCalls: Calls = {
  'api/evaluation/center': getCentre,
  'api/evaluation/evaluationedit': getForm,
  'api/evaluation/add': addEvaluation,
  'api/evaluation/goodsedit': getSavedGoods,
  'api/evaluation/update': updateGoods,
  'api/store/preevaluation': () => STORE_PRESETS,
  'api/store/addevaluation': addStoreReview,
}

const PAGE_SIZE = 10
/**
 * The lowest number of stars that counts as good: 4 stars are good, 3 are not.
 */
const GOOD_STARS = 4

const guide = ({ headers }: CallContext) => fileUrl(headers, 'qorapp/imgs/evaluation/guide.png')
const tryRules = ({ headers }: CallContext) => fileUrl(headers, 'xcx/rules/taste-test.png')

function describeGoods(id: string, { chain, headers }: CallContext) {
  // A goods that can't be found gives an empty name and picture instead of an error, so one
  // missing goods doesn't spoil a whole list.
  const goods = chain.goods.byId(id)
  return { name: goods?.name ?? '', picture: goods ? goodsPicture(headers, goods) : '' }
}

function getCentre({ tab, page = 1 }: { tab: 1 | 2, page?: number }, context: CallContext) {
  const { uid } = context.requireMember()
  const { evaluations } = context.chain
  // Waiting orders aren't paged: page 1 has all of them and later pages are empty.
  if (tab === 1)
    return page === 1 ? evaluations.pendingOf(uid).map(order => pendingRecord(order, context)) : {}
  const rows = pageOf(evaluations.writtenBy(uid), { page, count: PAGE_SIZE })
  // An empty first page is an empty list, but an empty later page is an empty object. Keep the two
  // apart when changing this.
  return rows.length || page === 1 ? rows.map(evaluation => ratedRecord(evaluation, context)) : {}
}

function pendingRecord({ order_id, business_type, orderedAt, receivedAt, goods, store_id, rider }: FinishedOrder, context: CallContext): PendingEvaluationOrder {
  // Spreading a missing store_id or rider adds nothing, so the record has no store or rider key at
  // all in that case.
  return {
    order_id,
    business_type,
    order_time: isoMinute(orderedAt),
    goods_list: goods.map(({ goods_id, isForTrying }) => {
      const { name, picture } = describeGoods(goods_id, context)
      return { goods_name: name, goods_pic: picture, is_try_activity_goods: isForTrying ? 1 : 0 }
    }),
    ...(store_id && { store: { name: context.chain.stores.byId(store_id)?.name } }),
    ...(rider && { rider: { name: rider, push_time: isoMinute(receivedAt) } }),
  }
}

function ratedRecord({ order, writtenAt, goods, store, rider }: Evaluation, context: CallContext): RatedEvaluation {
  // Reviews from addStoreReview have no order, so their order_id is empty. The rider's part needs
  // the order as well, because the delivery time comes from it. The time of writing is cut to
  // whole seconds.
  return {
    order_id: order?.order_id ?? '',
    updated_time: Math.floor(writtenAt.getTime() / 1000),
    goods_evaluation: goods.map(opinion => ratedGoods(opinion, context)),
    ...(store && { store_evaluation: { ...store, name: context.chain.stores.byId(store.store_id)?.name, reply_content: store.reply } }),
    ...(rider && order && { rider_evaluation: { ...rider, delivery_time: isoMinute(order.receivedAt), reply_content: rider.reply } }),
  }
}

/**
 * id and isWaiting are taken out only to keep them from the answer. The pictures and the reply get
 * other names there, and the remaining fields, such as the status, pass through unchanged.
 */
function ratedGoods({ id: _, goods_id, pic_url, reply, isWaiting: __, ...opinion }: KeptGoodsOpinion, context: CallContext): RatedGoods {
  const { name, picture } = describeGoods(goods_id, context)
  return { ...opinion, goods_id, name, goods_pic: picture, evaluation_pic: pic_url, reply_content: reply }
}

function findPending(orderId: string, { chain, requireMember }: CallContext) {
  // Both the form and the submission come through here, so an order that is no longer pending is
  // refused in either call, as is one that belongs to another member.
  const order = chain.evaluations.pendingOf(requireMember().uid).find(one => one.order_id === String(orderId))
  if (!order)
    throw new Refusal('该订单已评价或暂时不能评价')
  return order
}

function getForm({ order_id }: { order_id: string }, context: CallContext): EvaluationForm {
  const { goods, store_id, receivedAt, rider } = findPending(order_id, context)
  // Tried goods get the questionnaire, the link to the rules and a prompt, other goods the plain
  // presets. The flag is a string here, whereas pendingRecord gives it as a number.
  return {
    guide_map: guide(context),
    goods_start_num: goods.length,
    goods_list: goods.map(({ goods_id, isForTrying }) => {
      const { name, picture } = describeGoods(goods_id, context)
      return {
        goods_id,
        name,
        goods_pic: picture,
        is_try_activity_goods: isForTrying ? '1' : '0',
        pre_evaluation: isForTrying ? QUESTIONNAIRE : GOODS_PRESETS,
        ...(isForTrying && { activity_detail_rule_url: tryRules(context), taste_reply_prompt: '说说它的味道、口感和您的建议' }),
      }
    }),
    ...(store_id && { store: { name: context.chain.stores.byId(store_id)?.name, order_finish_time: isoMinute(receivedAt), pre_evaluation: STORE_PRESETS } }),
    ...(rider && { rider: { name: rider, push_time: isoMinute(receivedAt), pre_evaluation: RIDER_PRESETS } }),
  }
}

function addEvaluation({ order_id, is_anonymity, goods_evaluation = [], store_evaluation, rider_evaluation }: EvaluationSubmission, context: CallContext) {
  const order = findPending(order_id, context)
  const { chain: { clock, evaluations }, requireMember } = context
  const member = requireMember()
  const isAnonymous = is_anonymity === '1'
  // One part is enough: a member may rate just the goods, the store or the rider.
  if (!goods_evaluation.length && !store_evaluation && !rider_evaluation)
    throw new Refusal('请先评价')

  // Opinions with the flag 0 become reviews at once. Those on tried goods are only saved below, as
  // UnderReview.
  for (const opinion of goods_evaluation) {
    if (opinion.is_try_activity_goods === 0)
      publishGoodsReview(opinion.goods_id, opinion, { member, isAnonymous }, context)
  }
  // An opinion about a store counts only if the order has one. The store's id comes from the
  // order, not from the submission.
  if (store_evaluation && order.store_id)
    publishStoreReview(order.store_id, store_evaluation, { member, isAnonymous }, context)
  // The fields set here follow the spread, so they win over fields of the same name in the
  // submission. Opinions about a store or rider that the order doesn't have are dropped without a
  // refusal.
  evaluations.add(member.uid, {
    order,
    writtenAt: clock.now(),
    isAnonymous,
    goods: goods_evaluation.map(opinion => ({
      ...opinion,
      id: evaluations.nextId(),
      status: opinion.is_try_activity_goods ? ReviewStatus.UnderReview : ReviewStatus.Passed,
      isWaiting: Boolean(opinion.is_try_activity_goods),
    })),
    ...(store_evaluation && order.store_id && { store: { ...store_evaluation, store_id: order.store_id } }),
    ...(rider_evaluation && order.rider && { rider: { ...rider_evaluation, name: order.rider } }),
  })
}

interface Author { member: Member, isAnonymous: boolean }
type Words = Pick<StoreOpinion, 'star_num' | 'content' | 'pic_url'>

/**
 * Reduces an opinion to what a review needs. The stars themselves aren't passed on, only whether
 * they reach GOOD_STARS.
 */
const reviewOf = ({ star_num, content, pic_url }: Words) => ({ content, photos: pic_url, isGood: star_num >= GOOD_STARS })

function publishGoodsReview(goodsId: string, words: Words, { member, isAnonymous }: Author, { chain: { goods, reviews } }: CallContext) {
  // An unknown goods is skipped silently, and the member's evaluation is still saved.
  const found = goods.byId(goodsId)
  if (found)
    reviews.add(reviews.ofGoods(found), member, { ...reviewOf(words), isOfGoods: true, isAnonymous })
}

function publishStoreReview(storeId: string, words: Words, { member, isAnonymous }: Author, { chain: { reviews } }: CallContext) {
  reviews.add(reviews.ofStore(storeId), member, { ...reviewOf(words), isOfGoods: false, isAnonymous })
}

function addStoreReview({ store_id, ...opinion }: Omit<StoreOpinion, 'satisfaction_level'> & { store_id: string }, context: CallContext) {
  const { chain: { clock, evaluations, stores }, requireMember } = context
  const member = requireMember()
  const store = stores.byId(store_id)
  if (!store)
    throw new Refusal('门店不存在')
  // The satisfaction level belongs to evaluations of orders and is absent here. Such a review
  // always carries the member's name, since isAnonymous is fixed to false.
  publishStoreReview(store.store_id, opinion, { member, isAnonymous: false }, context)
  evaluations.add(member.uid, { writtenAt: clock.now(), isAnonymous: false, goods: [], store: { ...opinion, store_id: store.store_id } })
}

function findUnderReview(orderId: string, goodsId: string, { chain, requireMember }: CallContext) {
  // Evaluations without an order give undefined here and so can't match.
  const evaluation = chain.evaluations.writtenBy(requireMember().uid).find(({ order }) => order?.order_id === String(orderId))
  const opinion = evaluation?.goods.find(({ goods_id }) => goods_id === String(goodsId))
  // An opinion can be changed only if it is on tried goods and still UnderReview. Anything else,
  // including an unknown order or goods, gets the same refusal.
  if (!evaluation || !opinion?.is_try_activity_goods || opinion.status !== ReviewStatus.UnderReview)
    throw new Refusal('该评价已不能修改')
  return { evaluation, opinion }
}

function getSavedGoods({ order_id, goods_id }: { order_id: string, goods_id: string }, context: CallContext): SavedTryGoods {
  const { evaluation, opinion } = findUnderReview(order_id, goods_id, context)
  const { name, picture } = describeGoods(opinion.goods_id, context)
  // Anonymity is kept once for the whole evaluation, so it is read from there and not from the
  // opinion.
  return {
    goods_id: opinion.goods_id,
    name,
    goods_pic_url: picture,
    content: opinion.content,
    pic_url: opinion.pic_url,
    is_anonymity: evaluation.isAnonymous ? '1' : '0',
    goods_start_num: evaluation.goods.length,
    order_goods_evaluation_id: opinion.id,
    guide_map: guide(context),
    activity_detail_rule_url: tryRules(context),
    taste_reply_prompt: '说说它的味道、口感和您的建议',
    pre_evaluation: QUESTIONNAIRE,
    user_pre_evaluaiotn: opinion.pre_evaluation,
  }
}

function updateGoods({ order_id, goods_evaluation = [] }: EvaluationSubmission, context: CallContext) {
  // Only the first opinion of the submission is used, as one goods is changed at a time.
  const [change] = goods_evaluation
  if (!change)
    throw new Refusal('请先评价')
  const { evaluation, opinion } = findUnderReview(order_id, change.goods_id, context)
  // Fields that the change leaves out keep their saved values. The check above has to come first,
  // because it reads the status of the saved opinion.
  Object.assign(opinion, change)
  evaluation.writtenAt = context.chain.clock.now()
}
