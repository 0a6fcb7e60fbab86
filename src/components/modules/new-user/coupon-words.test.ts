import { expect, it } from 'vitest'
import { CouponReceiveStatus } from '@/constants/home'
import { getAmountSize, getButtonText, getUsualHeading } from './coupon-words'

it('writes long amounts smaller', () => {
  const amounts = [5, '9.9', 100, 1000, 10000]
  expect(amounts.map(amount => getAmountSize(amount, 328))).toEqual([76, 76, 50, 50, 40])
  expect(amounts.map(amount => getAmountSize(amount, 298))).toEqual([64, 64, 44, 44, 32])
})

const { PENDING_RECEIVE, RECEIVED, USED, OUT_DATE } = CouponReceiveStatus

it.each([
  [PENDING_RECEIVE, 1, '点击领取'],
  [RECEIVED, 1, '去使用'],
  [RECEIVED, '0', '待生效'],
  [RECEIVED, undefined, '待生效'],
  [USED, 1, '已使用'],
  [OUT_DATE, 1, '已过期'],
])('coupon in state %i, valid: %s: %s', (status, is_start, text) => {
  expect(getButtonText({ coupon_id: '1', amount: 5, use_amount: 39, status, is_start })).toBe(text)
})

it('knows what the coupons of each company are worth', () => {
  expect([1000006, 3000000, 3000001, 1000001].map(id => Number.parseInt(getUsualHeading(id).title))).toEqual([200, 100, 100, 199])
})
