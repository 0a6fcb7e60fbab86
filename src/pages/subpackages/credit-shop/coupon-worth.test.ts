import { expect, it } from 'vitest'
import { describeWorth } from './coupon-worth'

it.each([
  [0, 0, '2', '免运费券', '无门槛'],
  [10, 99, '1', '¥10', '满99减10'],
  [0, 30, '1', '¥0', '满30可用'],
])('tells what a coupon of %i from %i is worth', (amount, use_amount, coupon_type, worth, threshold) => {
  expect(describeWorth({ items_id: 1, id: 1, name: '', amount, use_amount, coupon_type })).toEqual({ worth, threshold })
})
