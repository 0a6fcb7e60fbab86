import type { RefundSummary } from '@/api/refund-records'
import { describeCost } from '@/utils/format'
import { isSet } from '@/utils/numeric'

type Returned = Pick<RefundSummary, 'refund_amount_total' | 'refund_score_num'>

/** What came back; the money reads as the store wrote it. */
export function describeReturned({ refund_amount_total, refund_score_num }: Returned, joint = '+') {
  return describeCost(refund_amount_total, refund_score_num, joint, String)
}

/** The store had weighed the goods and paid a difference back before. */
export const describeEarlierReturn = ({ is_refund_diff }: RefundSummary) => isSet(is_refund_diff) ? '该订单已为您手动退过差价，以实际退款到账为准。' : ''
