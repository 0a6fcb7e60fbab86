import { expect, it } from 'vitest'
import { describeReviews } from './describe-reviews'

it.each([
  [99, '89.9%', []],
  ['100', '90%', ['评论(100)', '90%好评率']],
  [10000, '95.46%', ['评论(10000)', '95.5%好评率']],
  [10001, '95.0%', ['评论(1.0万+)', '95%好评率']],
  [undefined, undefined, []],
])('says of %s reviews, %s of them good: %j', (all_evaluation, positive_evaluation_rate, words) => {
  expect(describeReviews({ all_evaluation, positive_evaluation_rate })).toEqual(words)
})
