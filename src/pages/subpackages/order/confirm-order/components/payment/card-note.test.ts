import type { SettlementGoods } from '@/api/settlement'
import { expect, it } from 'vitest'
import { CardKind, describeCards } from './card-note'

const { OWN, OTHER } = CardKind

it.each([
  [OWN, { real_amount: '5' }, {}, ''],
  [OWN, { is_coupon_card: 2 }, { hasUsable: false }, '无可用'],
  [OWN, { is_coupon_card: 2 }, { couponCount: 1 }, '不可与该优惠券同享'],
  [OTHER, { is_coupon_card: 2 }, { couponCount: 2 }, '不可与优惠券同享'],
  [OWN, { is_coupon_card: 3, card_type: 2 }, { fromPartner: true }, '不可与部分优惠券同享'],
  [OWN, { real_amount: '0.00' }, { couponCount: 1 }, '无需使用卡'],
  [OTHER, { real_amount: 0, card_type: 2 }, { couponCount: 1 }, '无需使用卡券'],
  [OWN, { real_amount: 0, card_type: 2 }, { couponCount: 1, fromPartner: true }, '与其他卡券不可同时使用'],
  [OWN, { real_amount: '9', card_type: 2 }, {}, ''],
  [OTHER, { real_amount: '9', card_type: 1 }, { fromPartner: true }, '与禾岚卡不可同时使用'],
])('row %s with %o and %o reads "%s"', (kind, goods, row, expected) => {
  expect(describeCards({ kind, hasUsable: true, couponCount: 0, fromPartner: false, ...row, goods: goods as SettlementGoods })).toBe(expected)
})
