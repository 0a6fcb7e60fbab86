import type { CouponTerms } from './coupon-worth'
import { expect, it } from 'vitest'
import { CouponType } from '@/constants/coupons'
import { describeCoupon } from './coupon-worth'

const { GOODS, DELIVERY } = CouponType

it.each<[place: Parameters<typeof describeCoupon>[0], type: CouponTerms['coupon_type'], amount: CouponTerms['amount'], from: CouponTerms['use_amount'], shown: CouponTerms['amount'], condition: string]>([
  ['own', DELIVERY, 0, 30, '免运费券', '满30可用'],
  ['own', '2', 0, 0, '免运费券', '无门槛'],
  ['own', DELIVERY, 3, 20, 3, '满20减3'],
  ['own', GOODS, 10, 59, 10, '满59减10'],
  ['own', GOODS, 5, 0, 5, '现金券'],

  ['reminder', GOODS, '12.50', '99.00', '12.50', '满99.00减12.50'],
  ['reminder', GOODS, 8, 0, 8, '现金券'],
  ['reminder', GOODS, undefined, 0, 0, '现金券'],
  ['reminder', DELIVERY, 6, 39, 6, '满39元可用'],
  ['reminder', DELIVERY, '0.00', '39', '免运费券', '满39元可用'],
  ['reminder', DELIVERY, undefined, 0, '免运费券', '无门槛'],

  ['checkout', GOODS, 5.5, 0, 5.5, '现金券'],
  ['checkout', GOODS, '20.00', '99', '20.00', '满99立减'],
  ['checkout', DELIVERY, 3, '39', 3, '满39减3'],
  ['checkout', DELIVERY, '0.00', 39, '免运费券', '满39可用'],
  ['checkout', DELIVERY, 0, '0.00', '免运费券', '无门槛'],

  ['pointsShop', '2', 0, 0, '免运费券', '无门槛'],
  ['pointsShop', '1', 10, 99, 10, '满99减10'],
  ['pointsShop', '1', 0, 30, 0, '满30可用'],
])('%s: type %s, %s off from %s', (place, type, amount, use_amount, shown, condition) => {
  const worth = describeCoupon(place, { coupon_type: type, amount, use_amount })
  expect([worth.text || worth.amount, worth.condition]).toEqual([shown, condition])
})
