import { expect, it } from 'vitest'
import { CartType } from '@/constants/goods'
import { describeOptions, describePaid } from './order-line'

it.each([
  ['the amount', { real_amount: '12.50' }, '实付 ¥12.5'],
  ['nothing, when there is none', { real_amount: '' }, '实付 ¥0'],
  ['nothing for a gift', { cart_type: CartType.GIFT, real_amount: '9.9' }, '实付 ¥0'],
  ['points alone', { cart_type: CartType.POINT_REDEMPTION, real_amount: '0.00', total_score_num: 200 }, '实付200积分'],
  ['money and points', { cart_type: CartType.POINT_REDEMPTION, real_amount: '1.5', total_score_num: '200' }, '实付¥1.5+200积分'],
  ['the services\' own words', { cart_type: CartType.GIFT, is_integral: '300积分' }, '实付 300积分'],
])('tells %s of what was paid', (_, line, text) => {
  expect(describePaid(line)).toBe(text)
})

it('names the size and the options, with a price only where there is one', () => {
  expect(describeOptions({ specs_name: '500g', property_list: [{ name: '切片', cost: '0' }, { name: '去皮', cost: '1.00' }] })).toBe('500g/切片 / ¥1去皮')
  expect(describeOptions({})).toBe('')
})
