import { expect, it } from 'vitest'
import { readPayments } from './card-payments'

const cash = { pay_type: '现金', money: '5' }
const card = { pay_type: '电子卡券支付', money: '10', card_money: '12.30' }

it.each([
  ['cash', { pay_list: [cash] }, ['现金'], { byCard: false, isSeveral: false }],
  ['one card', { pay_list: [cash, card], is_more: 0 }, ['现金', '电子卡券支付'], { byCard: true, isSeveral: false, balance: '12.30' }],
  ['two cards', { pay_list: [card, cash, card], is_more: '1' }, ['卡券1支付', '现金', '卡券2支付'], { byCard: true, isSeveral: true }],
  ['nothing', null, [], { byCard: false, balance: '0.00' }],
] as const)('reads a payment by %s', (_, info, labels, expected) => {
  const found = readPayments(info && { ...info, pay_list: [...info.pay_list] })
  expect(found.payments.map(({ pay_type }) => pay_type)).toEqual(labels)
  expect(found).toMatchObject(expected)
})
