import type { GoodsItem } from '@/api/goods'
import { expect, it } from 'vitest'
import { CartType } from '../../../../constants/goods'
import { formatPrice } from '../../../../utils/format'
import { applyOffer, getBatchPrice, getSurcharge, getUnitPrice, pickEntry } from './spec-rules'

function value(retail_price: string | number, quantity: string | number) {
  return { property_value_id: 1, value_name: '', retail_price, quantity }
}

it.each<[string, Partial<GoodsItem>, ReturnType<typeof value>[], string]>([
  ['the retail price', { retail_price: '10.00' }, [], '10'],
  ['the promotion price first', { retail_price: 10, promotion_price: '8.90' }, [], '8.9'],
  ['no promotion price', { retail_price: 10, promotion_price: '' }, [], '10'],
  ['surcharges by their number', { retail_price: 10 }, [value(1.5, 2), value('0.00', 1)], '13'],
  ['cents that floats get wrong', { retail_price: 5.1 }, [value(0.1, 1), value(0.1, 1)], '5.3'],
  ['parts of a cent, cut at the end', { retail_price: '4.99' }, [value('0.333', 3), value('0.009', 1)], '5.99'],
])('a piece costs %s', (_, goods, values, price) => {
  expect(formatPrice(getUnitPrice({ goods_id: '1', ...goods }, values))).toBe(price)
})

it('names a surcharge only where there is one', () => {
  expect([value('0.1', 3), value(2, 0), value('', 1)].map(getSurcharge)).toEqual(['0.3', '', ''])
})

const entry: GoodsItem = { goods_id: '1', retail_price: '10', promotion_price: '9', taste_fresh_price: '5', goods_quantity: 20 }

it.each([
  [CartType.EXCHANGE, {}, { promotion_price: '3', goods_quantity: 2 }],
  [CartType.POINT_COLLECTION, {}, { promotion_price: '3', goods_quantity: 20 }],
  [CartType.GIFT, {}, { promotion_price: 0 }],
  [CartType.POINT_REDEMPTION, {}, { promotion_price: '3', cart_type: CartType.POINT_REDEMPTION }],
  [CartType.REGULAR, {}, { promotion_price: '9' }],
  [undefined, { taste_fresh_bill_id: '6' }, { promotion_price: '5' }],
])('cart type %s sets the price', (cart_type, fields, expected) => {
  const opened = { goods_id: '1', cart_type, promotion_price: '3', less_quantity: 2 }
  expect(applyOffer({ ...entry, ...fields }, opened)).toMatchObject(expected)
})

it('prices a portion for a test as the page did that opened it', () => {
  expect(applyOffer(entry, { goods_id: '1', try_activity_id: '7', retail_price: '4' }).promotion_price).toBe('4')
})

it('prices a batch by its best offer', () => {
  const { taste_fresh_price, ...promoted } = entry
  expect([entry, promoted, { goods_id: '1' }].map(getBatchPrice)).toEqual(['5', '9', 0])
})

it.each([
  ['the wanted one', [['a', 0], ['b', 0]], 'b'],
  ['one in stock', [['a', 1], ['b', 1], ['c', 0]], 'c'],
  ['the wanted one when all are gone', [['a', 1], ['b', 1]], 'b'],
  ['the first when the wanted one is not there', [['a', 1], ['c', 1]], 'a'],
] as const)('picks %s', (_, entries, picked) => {
  expect(pickEntry(entries.map(([goods_id, is_lack]) => ({ goods_id, is_lack })), 'b').goods_id).toBe(picked)
})
