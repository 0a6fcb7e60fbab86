/*
 * Lists reviews of a store or of goods page by page, picks the best ones for summaries, and
 * records likes. Both lists fetch their reviews from the chain and share the filtering, sorting
 * and paging; every review leaves through one record function. Likes are kept on the review
 * itself, so a later list shows them.
 */
import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { Review } from '../data/reviews'
import { fileUrl, Refusal } from '../core'
import { isoDay } from '../data/days'

export const reviewCalls: Calls = {
  'api/store/evaluationlist': getStoreReviews,
  'api/store/topevaluaiton': getBestReviews,
  'api/evaluation/goodslist': getGoodsReviews,
  'api/evaluation/like': likeReview,
}

/**
 * The numbers are what the request sends as its order, so they can't be shifted without changing
 * the callers.
 */
enum Order { All = 1, WithPictures, Newest, WithWords, Good, NotGood }

interface ListFields { order: Order, count: number, page: number }

/**
 * An order without an entry here lets all reviews through and affects the sorting at most.
 */
const FILTERS: Partial<Record<Order, (review: Review) => boolean>> = {
  [Order.WithPictures]: ({ photos }) => photos.length > 0,
  [Order.Good]: ({ isGood }) => isGood,
  [Order.NotGood]: ({ isGood }) => !isGood,
}

/**
 * Age grows with time, so the smallest age comes first.
 */
const newestFirst = (one: Review, other: Review) => one.age - other.age
/**
 * Selected reviews lead; the difference is 0 when both or neither are selected, and then the newer
 * one wins.
 */
const bestFirst = (one: Review, other: Review) => Number(other.isSelected) - Number(one.isSelected) || newestFirst(one, other)

const DAY = 86_400_000
/**
 * A review stores its age in days instead of a date, so its date moves along with the chain's
 * clock.
 */
const writtenAt = ({ age }: Review, { chain }: CallContext) => new Date(chain.clock.now().getTime() - age * DAY)

function getStoreReviews({ store_id, ...fields }: ListFields & { store_id: string }, context: CallContext) {
  return listReviews(context.chain.reviews.ofStore(store_id), fields, context)
}

function getGoodsReviews({ h6_uuid, ...fields }: ListFields & { h6_uuid: string }, context: CallContext) {
  const { goods, reviews } = context.chain
  // Unknown goods give an empty list instead of a refusal.
  const found = goods.byUuid(h6_uuid)
  return listReviews(found ? reviews.ofGoods(found) : [], fields, context)
}

/** Reviews without words have pages of their own, after all others. */
function listReviews(all: Review[], { order, count, page }: ListFields, context: CallContext) {
  // The filter returns a new array, so sorting it leaves the chain's own order alone.
  const shown = all.filter(FILTERS[order] ?? (() => true)).sort(order === Order.All ? bestFirst : newestFirst)
  const wordless = shown.filter(({ content }) => !content)
  const pages = pagesOf(shown.filter(({ content }) => content), count)
  const wordlessPages = pagesOf(wordless, count)
  // Pages count from 1. With 25 worded and 4 wordless reviews at 10 a page, there are 3 pages and
  // 1 wordless page: the notice shows on page 3, and page 4 holds the wordless ones. Beyond that
  // the list is empty.
  const isOfferDue = page >= pages.length && page < pages.length + wordlessPages.length
  return {
    all_count: all.length,
    pic_count: all.filter(({ photos }) => photos.length).length,
    total_page: pages.length,
    empty_total_page: wordlessPages.length,
    empty_evaluation_notice: isOfferDue ? `查看${wordless.length}条无文字评价` : '',
    evaluation_list: ([...pages, ...wordlessPages][page - 1] ?? []).map(review => ({
      ...reviewRecord(review, context),
      created_time: isoDay(writtenAt(review, context)),
    })),
  }
}

function getBestReviews({ store_id }: { store_id: string }, context: CallContext) {
  const all = context.chain.reviews.ofStore(store_id)
  // The count and the rate cover all reviews, but the three shown must be good and have words.
  const good = all.filter(({ isGood }) => isGood)
  return {
    evaluation_count: all.length,
    star_rate: rateOf(all),
    evaluation_info: good.filter(({ content }) => content).sort(bestFirst).slice(0, 3).map(review => ({
      ...reviewRecord(review, context),
      created_time: Math.floor(writtenAt(review, context).getTime() / 1000),
    })),
  }
}

/** What the page of a goods tells of its reviews. */
export function goodsReviewSummary(goods: Goods, context: CallContext) {
  const all = context.chain.reviews.ofGoods(goods)
  const [best] = all.filter(({ content, isGood }) => content && isGood).sort(bestFirst)
  return { goods_evaluation_num: all.length, star_rate: String(rateOf(all)), ...reviewRecord(best, context) }
}

/** From 3 to 5 stars, or 0 without reviews. */
function rateOf(reviews: Review[]) {
  const good = reviews.filter(({ isGood }) => isGood)
  // Works in tenths of a star to round to one decimal: 2 good reviews out of 3 give 30 + 13.3,
  // rounded to 43, so 4.3. The check on length avoids dividing by zero.
  return reviews.length ? Math.round(30 + 20 * good.length / reviews.length) / 10 : 0
}

interface LikeFields { is_like: 0 | 1, order_goods_evaluation_id?: string, rider_evaluation_id?: string }

function likeReview({ is_like, order_goods_evaluation_id, rider_evaluation_id }: LikeFields, { chain, requireMember }: CallContext) {
  const { uid } = requireMember()
  // Either id may be sent, matching the two field names that reviewRecord gives out; the goods id
  // wins if both are there.
  const review = chain.reviews.byId(order_goods_evaluation_id ?? rider_evaluation_id)
  if (!review)
    throw new Refusal('评价不存在')
  // The likers form a set of uids, so repeating a like or its withdrawal changes nothing.
  if (is_like)
    review.likedBy.add(uid)
  else
    review.likedBy.delete(uid)
}

function pagesOf(reviews: Review[], count: number) {
  // The last page may be shorter: 25 reviews at 10 a page give 10, 10 and 5. No reviews give no
  // pages.
  return Array.from({ length: Math.ceil(reviews.length / count) }, (_, page) => reviews.slice(page * count, (page + 1) * count))
}

function reviewRecord(review: Review, { headers, member }: CallContext) {
  function picture(kind: string, name: string) {
    // A picture that a member has uploaded is already a full address.
    return !name || name.includes('/') ? name : fileUrl(headers, `qorapp/reviews/${kind}/${name}.png`)
  }
  // The likes shown are the review's own number plus the members in likedBy. A guest gets is_like
  // 0.
  return {
    nickname: review.nickname,
    uid: review.uid,
    avatar: picture('avatar', review.avatar),
    member_badge: picture('badge', review.badge),
    rank_name: review.isOfGoods ? picture('rank', review.badge) : '',
    content: review.content,
    pic_url: review.photos.map(photo => picture('photo', photo)),
    evaluation_level: review.isGood ? 1 : 2,
    ordered_count: String(review.orders),
    is_selectness: review.isSelected ? '1' : '0',
    like_num: review.likes + review.likedBy.size,
    is_like: member && review.likedBy.has(member.uid) ? 1 : 0,
    [review.isOfGoods ? 'order_goods_evaluation_id' : 'rider_evaluation_id']: review.id,
    reply_content: review.reply,
  }
}
