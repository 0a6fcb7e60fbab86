import type { RefundSummary } from '@/api/refund-records'
import { isSet, toNumber } from '@/utils/numeric'

type Returned = Pick<RefundSummary, 'refund_amount_total' | 'refund_score_num'>

interface Words {
  /** Between money and points. */
  joint?: string
  /** How the money is written; by default as it was sent. */
  format?: (amount: Returned['refund_amount_total']) => string
}

/** What came back, in money, in points or in both. */
export function describeReturned({ refund_amount_total: money, refund_score_num: points }: Returned, { joint = '+', format = String }: Words = {}) {
  return [
    toNumber(money) > 0 ? `¥${format(money)}` : '',
    toNumber(points) > 0 ? `${points}积分` : '',
  ].filter(Boolean).join(joint)
}

/** The store had weighed the goods and paid a difference back before. */
export const describeEarlierReturn = ({ is_refund_diff }: RefundSummary) => isSet(is_refund_diff) ? '该订单已为您手动退过差价，以实际退款到账为准。' : ''
