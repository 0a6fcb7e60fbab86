import type { CallContext, Calls } from '../core'
import type { Review } from '../data/reviews'
import { fileUrl, Refusal } from '../core'
import { isoDay } from '../data/days'

export const reviewCalls: Calls = {
  'api/store/evaluationlist': getStoreReviews,
  'api/store/topevaluaiton': getBestReviews,
  'api/evaluation/like': likeReview,
}

enum Order { All = 1, WithPictures, Newest }

interface ListFields { store_id: string, order: Order, count: number, page: number }

const SORTS: Record<Order, (one: Review, other: Review) => number> = {
  [Order.All]: (one, other) => Number(other.isSelected) - Number(one.isSelected) || one.age - other.age,
  [Order.WithPictures]: (one, other) => one.age - other.age,
  [Order.Newest]: (one, other) => one.age - other.age,
}

const DAY = 86_400_000
const writtenAt = ({ age }: Review, { chain }: CallContext) => new Date(chain.clock.now().getTime() - age * DAY)

/** Reviews without words have pages of their own, after all others. */
function getStoreReviews({ store_id, order, count, page }: ListFields, context: CallContext) {
  const all = context.chain.reviews.ofStore(store_id)
  const withPictures = all.filter(({ photos }) => photos.length)
  const shown = [...order === Order.WithPictures ? withPictures : all].sort(SORTS[order])
  const wordless = shown.filter(({ content }) => !content)
  const pages = pagesOf(shown.filter(({ content }) => content), count)
  const wordlessPages = pagesOf(wordless, count)
  const isOfferDue = page >= pages.length && page < pages.length + wordlessPages.length
  return {
    all_count: all.length,
    pic_count: withPictures.length,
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
  const good = all.filter(({ isGood }) => isGood)
  return {
    evaluation_count: all.length,
    star_rate: all.length ? Math.round(30 + 20 * good.length / all.length) / 10 : 0,
    evaluation_info: good.filter(({ content }) => content).sort(SORTS[Order.All]).slice(0, 3).map(review => ({
      ...reviewRecord(review, context),
      created_time: Math.floor(writtenAt(review, context).getTime() / 1000),
    })),
  }
}

interface LikeFields { is_like: 0 | 1, order_goods_evaluation_id?: string, rider_evaluation_id?: string }

function likeReview({ is_like, order_goods_evaluation_id, rider_evaluation_id }: LikeFields, { chain, requireMember }: CallContext) {
  const { uid } = requireMember()
  const review = chain.reviews.byId(order_goods_evaluation_id ?? rider_evaluation_id)
  if (!review)
    throw new Refusal('评价不存在')
  if (is_like)
    review.likedBy.add(uid)
  else
    review.likedBy.delete(uid)
}

function pagesOf(reviews: Review[], count: number) {
  return Array.from({ length: Math.ceil(reviews.length / count) }, (_, page) => reviews.slice(page * count, (page + 1) * count))
}

function reviewRecord(review: Review, { headers, member }: CallContext) {
  const picture = (kind: string, name: string) => name && fileUrl(headers, `qorapp/reviews/${kind}/${name}.png`)
  return {
    nickname: review.nickname,
    uid: review.uid,
    avatar: picture('avatar', review.avatar),
    member_badge: picture('badge', review.badge),
    content: review.content,
    pic_url: review.photos.map(photo => picture('photo', photo)),
    evaluation_level: review.isGood ? 1 : 2,
    ordered_count: String(review.orders),
    is_selectness: review.isSelected ? '1' : '0',
    like_num: review.likes + review.likedBy.size,
    is_like: member && review.likedBy.has(member.uid) ? 1 : 0,
    rider_evaluation_id: review.id,
    reply_content: review.reply,
  }
}
