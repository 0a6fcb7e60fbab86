import type { RefundableOrder, RefundInfo } from '@/api/refund-records'
import { expect, it } from 'vitest'
import { describeRefund, describeRefundable } from './describe-row'

const line = { goods_id: 1, name: '番茄', pic_url: '', quantity: 1 }
const order = { order_id: 7, order_type: 1, type: 1, status: { code: '70', name: '' }, created_time_sort: 0, store: { name: '会展店', mobile: '0592', store_id: 1 }, delivery_type_name: '即时送' } satisfies RefundableOrder
const refund = { refund_id: 9, order_id: 7, status: 40 }

it.each([
  [{ status_refund: '1' }, { title: '会展店', delivery: '即时送', mobile: '0592', notice: '', request: { url: '/pages/subpackages/after-sales-service/refund?orderType=1&orderId=7' } }],
  [{ status_refund: '0', status_refund_msg: '已超时' }, { notice: '已超时', request: { obstacle: '已超时' } }],
  [{}, { notice: undefined, request: { obstacle: '订单已超出售后有效期，如有疑问，请联系门店客服' } }],
  [{ type: 8 }, { title: '全国送', delivery: '', mobile: undefined }],
])('shows an order with %o', (fields, expected) => {
  expect(describeRefundable({ ...order, ...fields })).toMatchObject(expected)
})

it.each<[Partial<RefundInfo>, object]>([
  [{ status: { code: 98, name: '' }, refund: { ...refund, refund_amount_total: '12.5', refund_score_num: 20, is_refund_diff: '1' } }, { title: '退款完成', text: '已为您退款¥12.5 + 20积分，款项已原路退回。', more: '该订单已为您手动退过差价，以实际退款到账为准。' }],
  [{ status: { code: '97', name: '' }, refund: { ...refund, refund_amount_total: '0.00', refund_score_num: 20 } }, { text: '已为您退款20积分，款项已原路退回。', more: '' }],
  [{ status: { code: '96', name: '' }, refund: { ...refund, store_memo: '已食用' } }, { title: '退款失败', text: '已食用' }],
])('tells how %o ended', (fields, outcome) => {
  expect(describeRefund({ ...order, ...fields }, 'refund_end').outcome).toMatchObject(outcome)
})

it('shows also a record without a state', () => {
  expect(describeRefund({ ...order, status: null, refund }, 'refund_end')).toMatchObject({ created: '', outcome: undefined })
})

it('shows of a refund under way only what goes back', () => {
  const row = describeRefund({ ...order, refund, refund_list: [{ ...line, refund_quantity: '0' }, { ...line, goods_id: 2, refund_quantity: 1 }] }, 'refund_ing')
  expect(row.goods.map(({ goods_id }) => goods_id)).toEqual([2])
  expect(row.outcome).toBeUndefined()
})
