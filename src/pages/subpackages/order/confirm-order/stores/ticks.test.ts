import type { SettlementCard, SettlementCoupon } from '@/api/settlement'
import { expect, it } from 'vitest'
import { chooseCard, chooseCoupon, chooseOne, coverWith } from './ticks'

function coupon(coupon_id: string, goods_type: number) {
  return ({ coupon_id, goods_type, name: '', amount: 5, use_amount: 0, use_time: '', is_checked_has: 0 }) as SettlementCoupon
}

const coupons = [coupon('a', 4), coupon('b', 4), coupon('c', 1), coupon('d', 2)]

function tap(choose: typeof chooseOne, taps: string) {
  const chosen = [...taps].reduce((list, id) => choose(list, list.find(({ coupon_id }) => coupon_id === id)!), coupons)
  return chosen.filter(({ is_checked_has }) => is_checked_has).map(({ coupon_id }) => coupon_id).join('')
}

it.each([
  ['a', 'a', 'a'],
  ['aa', '', ''],
  ['ab', 'ab', 'b'],
  ['aba', 'b', 'a'],
  ['abc', 'c', 'c'],
  ['ca', 'a', 'a'],
  ['cd', 'd', 'd'],
])('leaves after the taps %s the coupons "%s", or "%s" where there can be only one', (taps, several, one) => {
  expect(tap(chooseCoupon, taps)).toBe(several)
  expect(tap(chooseOne, taps)).toBe(one)
})

const card = (card_no: string, balance_left: string, once = 0): SettlementCard => ({ card_no, balance_left, once, is_checked: 0 })
const cards = [card('1', '0.10'), card('2', '0.20', 1), card('3', '200'), card('4', '500', 1), card('5', '')]

const FULL = '已选卡的余额已满足支付'
const WHOLE = '该卡需要一次性支付，不能选择'

it.each([
  // 0.3 minus 0.1 is exactly what the second card holds, but plain numbers would come out slightly below that.
  ['0.3', '12', '12', '0'],
  ['0.3', '123', FULL, ''],
  ['0.3', '4', WHOLE, ''],
  ['100', '3', '3', '0'],
  ['100', '33', '', '100'],
  ['100', '34', FULL, ''],
  ['500', '4', '4', '0'],
  ['500', '14', WHOLE, ''],
  ['500', '5', '5', '500'],
  ['0', '1', FULL, ''],
])('for %s yuan, the taps %s give "%s"', (amount, taps, expected, left) => {
  let chosen = cards
  for (const card_no of taps) {
    const answer = chooseCard(chosen, chosen.find(one => one.card_no === card_no)!, amount)
    if (typeof answer === 'string')
      return expect(answer).toBe(expected)
    chosen = answer
  }
  expect(chosen.filter(({ is_checked }) => is_checked).map(({ card_no }) => card_no).join('')).toBe(expected)
  expect(coverWith(chosen, amount).left.toString()).toBe(left)
})
