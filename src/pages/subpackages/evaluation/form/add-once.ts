import type { RatedEvaluation } from '@/api/order-evaluation'
import { EvaluationTab, getEvaluationCenter } from '@/api/order-evaluation'
import { isRefusal } from '@/utils/request/failure'

/**
 * Returns a function that sends an evaluation. After a call without an answer, the next call first checks whether the
 * evaluation has arrived after all: `isAmong` has to look for it among the customer's newest ones.
 */
export function addingOnce<Evaluation>(add: (evaluation: Evaluation) => Promise<unknown>, isAmong: (newest: RatedEvaluation[], evaluation: Evaluation) => boolean) {
  let isUnanswered = false

  return async (evaluation: Evaluation) => {
    if (isUnanswered && isAmong(await getEvaluationCenter({ tab: EvaluationTab.Rated }), evaluation))
      return
    try {
      await add(evaluation)
    }
    catch (error) {
      isUnanswered ||= !isRefusal(error)
      throw error
    }
  }
}
