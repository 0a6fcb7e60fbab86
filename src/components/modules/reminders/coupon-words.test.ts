import { expect, it } from 'vitest'
import { describeCoupon } from './coupon-words'

const CASH = 1
const DELIVERY = 2

it.each([
  [CASH, '12.50', '99.00', '12.50', '满99.00减12.50'],
  [CASH, 8, 0, '8', '现金券'],
  [CASH, undefined, 0, '0', '现金券'],
  [DELIVERY, 6, 39, '6', '满39元可用'],
  [DELIVERY, '0.00', '39', '', '满39元可用'],
  [DELIVERY, undefined, 0, '', '无门槛'],
])('type %i, %s off from %s', (coupon_type, amount, use_amount, shown, condition) => {
  expect(describeCoupon({ coupon_type, amount, use_amount })).toEqual({ amount: shown, condition })
})
