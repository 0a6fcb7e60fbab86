import type { FeeLine, OrderDetail } from '@/api/order-records'
import { expect, it } from 'vitest'
import { splitFees } from './split-fees'

const line = (name: string, amount?: string | number, num?: number): FeeLine => ({ name, tip: name, amount, num })
const order = (fields: Partial<OrderDetail>): OrderDetail => ({ order_id: 1, code: '', created_time: 0, status: { code: 20, name: '' }, ...fields })

it.each([
  ['a free delivery', { deliver_info_detail: { deliver_fee: '0.00' } }, 1, '', '', 'deliver_fee'],
  ['a delivery without a word on its fee', { deliver_info_detail: {} }, 1, 'deliver_fee', '', ''],
  ['charges', { deliver_info_detail: { deliver_fee: 5 }, fee: [line('total_goods_amount', 0), line('bag', '0.5'), line('cut', 0), line('lost')] }, 1, 'deliver_fee total_goods_amount bag', '', 'cut'],
  ['discounts', { deliver_info_detail: { deliver_fee: 5 }, discount_fee: [line('coupon', '3'), line('card', '0.00')] }, 1, 'deliver_fee', 'coupon', 'card'],
  ['points that paid alone', { deliver_info_detail: { deliver_fee: 5 }, discount_fee: [line('points', 0, 2)] }, 7, 'deliver_fee', 'points', 'points'],
])('sorts %s', (_, fields, orderType, charged, off, free) => {
  const { fee, discount_fee, free_fee } = splitFees(order(fields), orderType)
  expect([fee, discount_fee, free_fee].map(lines => lines?.map(({ name }) => name).join(' '))).toEqual([charged, off, free])
})

it('leaves the record as it came', () => {
  const record = order({ fee: [line('bag', 1)] })
  splitFees(record, 1)
  expect(record.fee).toHaveLength(1)
})
