import type { GoodsDetail } from '@/api/goods-detail'
import { expect, it } from 'vitest'
import { PromotionTempType } from '../constants/goods'
import { calculateAddNumber, createBatchAddEntry, getNewGoodsInfo, toGoodsToAdd } from './batch-add'

const FISH: GoodsDetail = { goods_id: '1', retail_price: '8.00', quantity: 9, cart_num: 1 }

function offer(temp_type: PromotionTempType | string, limit_amount?: number | string) {
  return [{ temp_type, limit_amount, promotion_price: '5.00' }]
}

it.each<[string, Partial<GoodsDetail>, string, string | undefined]>([
  ['no offer', {}, '8.00', undefined],
  ['a higher price elsewhere', { market_price: '10' }, '8.00', '10'],
  ['a lower price elsewhere', { market_price: '7.5' }, '8.00', undefined],
  ['an offer', { promotion_label: offer(PromotionTempType.PRODUCT) }, '5.00', '8.00'],
  ['an offer whose type is text', { promotion_label: offer('16', '0') }, '5.00', '8.00'],
  ['an offer with a piece left', { promotion_label: offer(PromotionTempType.FLASH_SALE, 2) }, '5.00', '8.00'],
  ['an offer that the cart has used up', { promotion_label: offer(PromotionTempType.FLASH_SALE, '1'), market_price: 10 }, '8.00', '10'],
  ['an offer for a set of goods', { promotion_label: offer(PromotionTempType.PRODUCT_BUNDLE) }, '8.00', undefined],
])('prices the next piece with %s', (_, fields, currentPrice, originalPrice) => {
  expect(getNewGoodsInfo({ goods: { ...FISH, ...fields } })).toMatchObject({ currentPrice, originalPrice })
})

it.each<[Partial<GoodsDetail>, { more: number, isOutOfStock?: boolean, isOverLimit?: boolean }]>([
  [{ goods_quantity: 0, cart_num: 3 }, { more: 0, isOutOfStock: true }],
  [{ goods_quantity: undefined, quantity: 5, cart_num: 2, max_buy_number: 4 }, { more: 2 }],
  [{ quantity: 5, cart_num: 2, max_buy_number: 4, temporary_goods_id: '1' }, { more: 3 }],
  [{ quantity: 5, cart_num: 2, max_buy_number: 4, temporary_goods_id: '2' }, { more: 2 }],
  [{ quantity: 2.5, cart_num: 0 }, { more: 2 }],
  [{ quantity: 50, cart_num: 6, max_buy_number: '5' }, { more: -1, isOverLimit: true }],
  [{ quantity: 50, cart_num: 6, max_buy_number: 0 }, { more: 44 }],
])('of %j may be added: %j', (fields, { more, isOutOfStock = false, isOverLimit = false }) => {
  expect(getNewGoodsInfo({ goods: { ...FISH, ...fields } })).toMatchObject({ canAddQuantity: more, isOutOfStock, isOverLimit })
})

it('adds what the customer wants after a look at the cart', () => {
  const entries = ['a', 'b', 'c'].map(goods_id => createBatchAddEntry({ ...FISH, goods_id }, 2, [{ id: 1, valueId: 11 }]))
  const wanted = calculateAddNumber(entries, [{ id: 'c', quantity: 5 }], ['a']).map(toGoodsToAdd)
  expect(wanted).toMatchObject([
    { goods_id: 'b', quantity: 2, property_value_id_list: [11] },
    { goods_id: 'c', quantity: 5, property_value_id_list: [11] },
  ])
})
