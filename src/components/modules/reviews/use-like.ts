import type { EvaluationRecord } from '@/api/evaluation'
import { computed, ref } from 'vue'
import { likeEvaluation } from '@/api/evaluation'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { isSet, toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'

function getTarget({ order_goods_evaluation_id, rider_evaluation_id }: EvaluationRecord) {
  return order_goods_evaluation_id ? { order_goods_evaluation_id } : { rider_evaluation_id }
}

/** Writes into the record itself: the list that holds it shows the like when its card is drawn anew. */
function keepLike(review: EvaluationRecord, isLiked: boolean) {
  if (isSet(review.is_like) === isLiked)
    return
  review.like_num = toNumber(review.like_num) + (isLiked ? 1 : -1)
  review.is_like = isLiked ? 1 : 0
}

/** The customer's like of a review: shows at once, and goes back when the service does not take it. */
export function useLike(getReview: () => EvaluationRecord) {
  /** What the customer wants and the service does not know yet. */
  const wish = ref<boolean>()
  const isSaved = () => isSet(getReview().is_like)
  const isLiked = computed(() => wish.value ?? isSaved())
  const likeCount = computed(() => toNumber(getReview().like_num) + Number(isLiked.value) - Number(isSaved()))
  const inTurn = oneAtATime()

  /** Sends one change after the other: the last tap must also be the last that the service hears of. */
  async function save() {
    const isWanted = stillWanted(getCustomer)
    try {
      while (wish.value !== undefined && wish.value !== isSaved() && isWanted()) {
        const isLiked = wish.value
        await likeEvaluation({ is_like: isLiked ? 1 : 0, ...getTarget(getReview()) })
        if (isWanted())
          keepLike(getReview(), isLiked)
      }
    }
    catch (error) {
      console.error(error)
    }
    wish.value = undefined
  }

  function toggleLike() {
    wish.value = !isLiked.value
    return inTurn('like', save)
  }

  return { isLiked, likeCount, toggleLike }
}
