import type { OrderGoodsLine } from '@/api/order-records'
import { expect, it } from 'vitest'
import { CartType } from '@/constants/goods'
import { describeAmounts } from './line-amounts'

const line = { goods_id: 1, name: '番茄', pic_url: '', quantity: '2', retail_price: '5.10', real_amount: '9.20', discount_promotion_amount: '1', discount_amount: '0.00', refund_amount: '4.6', refund_quantity: '1' } satisfies OrderGoodsLine

it.each([
  [{ orderType: 1 }, {}, { left: '¥5.1 x2', right: '实付 ¥9.2', discounts: ['商品优惠-¥1'] }],
  [{ orderType: 1, orderStatus: 98 }, {}, { left: '¥5.1 x2', right: '', refunded: '已退款： ¥4.6', discounts: ['商品优惠-¥1'] }],
  [{ orderType: 1, orderStatus: '98', refundStage: 'refund_wait' }, { quantity: 0 }, { left: '¥5.1', right: '实付 ¥9.2' }],
  [{ orderType: 2, refundStage: 'refund_ing', orderStatus: '97' }, { score_num: 30 }, { left: '¥4.6+30积分', right: '申请数量：1', refunded: '已退款： ¥4.6+30积分' }],
  [{ orderType: 8, refundStage: 'refund_end' }, { refund_amount: 0, score_num: 0 }, { left: '申请数量：1', right: '' }],
  [{ orderType: 1, refundStage: 'refund_ing' }, { refund_amount: '0', score_num: '0', refund_quantity: 0 }, { left: '¥0', right: '' }],
  [{ orderType: 1 }, { cart_type: CartType.POINT_REDEMPTION, real_amount: '0', total_score_num: 200 }, { right: '实付200积分' }],
  [{ orderType: 4 }, { real_amount: '0.00', score: 300 }, { left: '数量:2', right: '300积分' }],
  [{ orderType: 4 }, { score: 300 }, { right: '¥9.2+300积分' }],
  [{ orderType: 3 }, {}, { left: 'x1', right: '查看商品' }],
] as const)('in %o, a line with %o reads %o', (context, fields, expected) => {
  expect(describeAmounts({ ...line, ...fields }, context)).toMatchObject(expected)
})

it('says nothing of what it does not know', () => {
  expect(describeAmounts(line, { orderType: 6 })).toBeUndefined()
})
