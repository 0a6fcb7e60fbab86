import type { EvaluationSubmission } from '@/api/order-evaluation'
import { addEvaluation, EvaluationTab, getEvaluationCenter } from '@/api/order-evaluation'
import { isSameId } from '@/utils/numeric'
import { isRefusal } from '@/utils/request/failure'

/**
 * Gives a function that sends the evaluation of an order. The service takes one only: after a call without an answer the
 * next one looks first whether it has arrived all the same.
 */
export function addingEvaluationOnce() {
  let isUnanswered = false

  return async (evaluation: EvaluationSubmission) => {
    if (isUnanswered && await isEvaluated(evaluation.order_id))
      return
    try {
      await addEvaluation(evaluation)
    }
    catch (error) {
      isUnanswered ||= !isRefusal(error)
      throw error
    }
  }
}

async function isEvaluated(orderId: string) {
  const newest = await getEvaluationCenter({ tab: EvaluationTab.Rated })
  return newest.some(({ order_id }) => isSameId(order_id, orderId))
}
