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

/** Changes the list's own record, so that the like is still shown when the review is drawn again. */
function keepLike(review: EvaluationRecord, isLiked: boolean) {
  if (isSet(review.is_like) === isLiked)
    return
  review.like_num = toNumber(review.like_num) + (isLiked ? 1 : -1)
  review.is_like = isLiked ? 1 : 0
}

/** The customer's like of a review. A tap shows at once, and is undone if the service can't save it. */
export function useLike(getReview: () => EvaluationRecord) {
  /** Whether the customer wants to like the review, until the service has saved it; otherwise undefined. */
  const wish = ref<boolean>()
  const isSaved = () => isSet(getReview().is_like)
  const isLiked = computed(() => wish.value ?? isSaved())
  const likeCount = computed(() => toNumber(getReview().like_num) + Number(isLiked.value) - Number(isSaved()))
  const inTurn = oneAtATime()

  /** Sends one change after the other, so that the customer's last tap is also the last to reach the service. */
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
