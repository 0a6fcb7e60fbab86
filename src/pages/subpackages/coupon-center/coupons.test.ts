import { expect, it } from 'vitest'
import { describeGift } from './coupons'

it.each([
  ['9.9', '30.00', 9, '满30减9.9'],
  ['0.00', 20, '免运费券', '满20可用'],
  [0, 0, '免运费券', '全场可用'],
  [5, 0, 5, '全场可用'],
])('describes a friend\'s coupon over %s from %s on', (amount, use_amount, face, condition) => {
  const worth = describeGift({ amount, use_amount })
  expect([worth.text || worth.amount, worth.condition]).toEqual([face, condition])
})
