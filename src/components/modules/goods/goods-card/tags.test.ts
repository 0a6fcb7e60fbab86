/*
 * Runs each goods through both getTags and getCompactTags, so that one row shows what a roomy card
 * lists and what a small card picks from the same data. A row holds the full texts, the short
 * result, the goods' fields and, if needed, changes to the delivery context.
 */
import type { GoodsItem } from '@/api/goods'
import { expect, it } from 'vitest'
import { DeliveryType } from '@/constants/delivery'
import { getCompactTags, getTags } from './tags'

const delivered = { otherWay: '', deliveryType: DeliveryType.HELAN_DELIVERY }
const BOOKED = { business_type: 2, book_config: { book_delivery_type: 1, book_delivery_at_name: '明日达' } }
/**
 * Has a limit of the promotion and one per order. The full tags let '限2份' replace the order limit,
 * while the compact ones reach '限购5件' before they look at the promotion.
 */
const OFFER = { promotion_label: [{ short_name: '8折', limit_buy: '限2份' }], max_buy_number: 5 }

it.each<[string[], string, Partial<GoodsItem>, Partial<typeof delivered>?]>([
  [[], '', {}],
  [['限购5件'], '限购5件', { max_buy_number: '5' }],
  [[], '', { max_buy_number: 5 }, { deliveryType: DeliveryType.SELF }],
  [[], '', { max_buy_number: 5, is_lack: 1 }],
  [['8折', '限2份', '仅剩3份'], '限购5件', { ...OFFER, quantity: 3 }],
  [['8折', '限2份'], '每人1份', { ...OFFER, limit_desc: '每人1份', quantity: 4 }],
  [['好货'], 'progress', { ...OFFER, goods_tag: '好货', less_quantity_rate: 30, quantity: 1 }],
  [['明日达', '好货'], '明日达', { ...BOOKED, goods_tag: '好货' }],
  [['好货'], '', { promotion_label: [{}], goods_tag: '好货', new_user_coupon_tag: '新人' }],
  [['好货'], '好货', { goods_tag: '好货', new_user_coupon_tag: '新人' }],
  [[], 'coupon', { new_user_coupon_tag: '新人' }],
  [['可送全国', '散称退差价 ¥3.5/斤', '5月3日到期'], '可送全国', { weight_unit_price: '3.50', goods_batch_end_date: '5月3日到期' }, { otherWay: '可送全国' }],
])('says %j, or in short "%s", of %j', (all, short, goods, context) => {
  const record = { goods_id: '1', ...goods }
  const told = { ...delivered, ...context }
  expect(getTags(record, told).tags.map(({ text }) => text)).toEqual(all)
  const { tags, stockShare, hasCoupon } = getCompactTags(record, told)
  // Joins whatever the small card would show into one text, with 'progress' and 'coupon' standing
  // for the parts without a tag. Two things at once would give a comma and fail.
  expect([...tags.map(({ text }) => text), ...stockShare ? ['progress'] : [], ...hasCoupon ? ['coupon'] : []].join()).toBe(short)
})
