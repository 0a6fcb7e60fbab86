import type { TryReviews } from '@/api/taste-tests'
import { toNumber } from '@/utils/numeric'

const MANY = 100
const GOOD_RATE = 90
const TEN_THOUSAND = 10_000

/** Returns the number of reviews and the share of good ones as texts. Leaves out what doesn't speak for the goods. */
export function describeReviews({ all_evaluation, positive_evaluation_rate }: TryReviews) {
  const count = toNumber(all_evaluation)
  const rate = toNumber(positive_evaluation_rate)
  return [
    ...count >= MANY ? [`评论(${count > TEN_THOUSAND ? `${(count / TEN_THOUSAND).toFixed(1)}万+` : count})`] : [],
    ...rate >= GOOD_RATE ? [`${Math.round(rate * 10) / 10}%好评率`] : [],
  ]
}
