import type { OrderDetail, RefundLine } from '@/api/order-records'
import { expect, it } from 'vitest'
import { estimateRefund } from './estimate'

function line(fields: Partial<RefundLine>): RefundLine {
  return { goods_id: 1, name: '', pic_url: '', quantity: 3, real_amount: '29.60', surplus_refund_quantity: 3, surplus_refund_amount: '29.60', refund_retail_price: '9.90', ...fields }
}

function order(fields: Partial<OrderDetail>): OrderDetail {
  return { order_id: 1, code: '', created_time: 0, status: { code: '70', name: '' }, real_amount: '45.10', refund_list: [line({}), line({ quantity: 1, surplus_refund_quantity: 1, real_amount: 15.5, surplus_refund_amount: 15.5 })], ...fields }
}

const cards = { name: 'card_discount_amount', tip: '', amount: '10' }
const returned = { name: 'return_amount', tip: '', amount: '3.3' }
const gone = line({ surplus_refund_quantity: '0', surplus_refund_amount: '0', real_amount: '8.05' })

it.each([
  ['nothing chosen', [0, 0], {}, undefined],
  ['one piece at its price', [1, 0], {}, { cents: 990, points: 0 }],
  ['two pieces', [2, 0], {}, { cents: 1980, points: 0 }],
  ['the last piece with what rounding left over', [3, 0], {}, { cents: 2960, points: 0 }],
  ['never more than was paid', [3, 0], { real_amount: '20' }, { cents: 2000, points: 0 }],
  ['nothing of what came back already', [1, 0], { real_amount: '3', discount_fee: [returned] }, { cents: 0, points: 0 }],
  ['everything, with what cards paid and without what came back', [3, 1], { discount_fee: [cards, returned] }, { cents: 5180, points: 0 }],
  ['everything that an earlier refund left', [3, 1], { is_refund: '1' }, { cents: 4510, points: 0 }],
  ['no fees where some goods have gone', [3, 0], { refund_list: [line({}), gone], deliver_info_detail: { deliver_fee: 5 }, other_fee: [{ name: 'bag', tip: '', amount: '0.3' }] }, { cents: 3175, points: 0 }],
  ['never less than nothing', [3, 0], { refund_list: [line({}), gone], real_amount: 1, refund_score_num: 5 }, { cents: 0, points: 0 }],
  ['whole points of each piece', [2], { refund_list: [line({ total_score_num: 10, refund_retail_price: 0 })] }, { cents: 0, points: 6 }],
  ['all points', [3], { refund_list: [line({ total_score_num: 10 })], refund_score_num: '4' }, { cents: 4510, points: 6 }],
])('estimates %s', (_, counts, fields, expected) => {
  expect(estimateRefund(order(fields), counts)).toEqual(expected)
})
