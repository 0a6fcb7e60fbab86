import type { RefundSummary } from '@/api/refund-records'
import { describeCost } from '@/utils/format'
import { isSet } from '@/utils/numeric'

type Returned = Pick<RefundSummary, 'refund_amount_total' | 'refund_score_num'>

/** Describes the money and the points that were paid back. The money is written as it came from the services. */
export function describeReturned({ refund_amount_total, refund_score_num }: Returned, joint = '+') {
  return describeCost(refund_amount_total, refund_score_num, joint, String)
}

/** Returns a notice if the store had already paid back a difference in price after it had weighed the goods. */
export const describeEarlierReturn = ({ is_refund_diff }: RefundSummary) => isSet(is_refund_diff) ? '该订单已为您手动退过差价，以实际退款到账为准。' : ''
