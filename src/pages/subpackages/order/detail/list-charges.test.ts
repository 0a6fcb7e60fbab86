import type { OrderDetail } from '@/api/order-records'
import { expect, it } from 'vitest'
import { listCharges } from './list-charges'

const delivery = { name: 'deliver_fee', tip: '配送费', amount: '5.00', tip_free: '满59免' }
const bag = { name: 'bag', tip: '购物袋', amount: 0 }
const points = { name: 'discount_score_amount', tip: '积分', num: '200', amount: '2' }

it.each<[string, Partial<OrderDetail>, string, string, string]>([
  ['a delivery with its free bag', { type: 1, fee: [delivery], free_fee: [bag], discount_fee: [points], deliver_coupon_fee: '3' }, '配送费 ¥5 [满59免]', '运费券优惠 -¥3, 积分 200积分 -¥2', '购物袋 ¥0'],
  ['a fee that can be explained', { type: 1, fee: [{ ...delivery, delivery_plan_id: '7' }] }, '配送费 ¥5 ?', '', ''],
  ['a pickup', { type: 1, delivery_type: 1, fee: [{ ...delivery, delivery_plan_id: '7' }] }, '配送费 ¥5', '', ''],
  ['booked goods', { type: 5, free_fee: [bag], deliver_coupon_fee: 3, discount_fee: [{ ...points, amount: '0.00' }] }, '', '积分 200积分', ''],
  ['pickup cards', { type: 3, fee: [bag], other_fee: [bag, delivery], discount_fee: [points] }, '配送费 ¥5', '', ''],
  ['a coupon pack', { type: 4, total_goods_amount: '9.90', score: '300', fee: [bag] }, '商品总价 ¥9.9, 所需积分 300积分', '', ''],
])('lists the fees of %s', (_, fields, ...expected) => {
  const { charges, discounts, free } = listCharges({ order_id: 1, code: '', created_time: 0, status: { code: 70, name: '' }, ...fields })
  const text = (rows: typeof charges) => rows.map(({ label, value, tag, hasParts }) => [label, value, tag && `[${tag}]`, hasParts && '?'].filter(Boolean).join(' ')).join(', ')
  expect([charges, discounts, free].map(text)).toEqual(expected)
})
