import type { SettlementCoupon } from '@/api/settlement'
import { expect, it } from 'vitest'
import { describeWorth } from './coupon-worth'

it.each([
  [5.5, 0, false, '5.5', '现金券'],
  ['20.00', '99', false, '20', '满99立减'],
  [3, '39', true, '3', '满39减3'],
  ['0.00', 39, true, '', '满39可用'],
  [0, '0.00', true, '', '无门槛'],
])('words %s off from %s on (for the delivery: %s)', (amount, use_amount, forDelivery, shown, terms) => {
  const worth = describeWorth({ amount, use_amount } as SettlementCoupon, forDelivery)
  expect([worth.price ? `${worth.price.whole}${worth.price.decimals}` : '', worth.terms]).toEqual([shown, terms])
})
