import type { GoodsItem } from '@/api/goods'
import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import { useGoodsPrice } from './use-goods-price'

const batch = { temporary_goods_price: '8', retail_price: '10' }
const flash = { temp_type: 5, promotion_price: '9' }

it.each<[string, Partial<GoodsItem>, shown: string, struck: string]>([
  ['taste-fresh before all others', { taste_fresh_price: '9.9', promotion_price: '12', temporary_goods_price: 5, retail_price: '15' }, '9.9', '15'],
  ['a batch that ends sooner', batch, '8起', '10'],
  ['a promotion below the batch', { ...batch, promotion_price: '7' }, '7', '10'],
  ['a promotion above the batch', { ...batch, promotion_price: 9 }, '8起', '10'],
  ['a promotion that costs as much as the batch', { ...batch, promotion_price: '8.00' }, '8起', '10'],
  ['numbers and not texts compared', { temporary_goods_price: '9.5', promotion_price: '10', retail_price: '12' }, '9.5起', '12'],
  ['flash stock left', { ...batch, ...flash, less_quantity_rate: 40 }, '9', '10'],
  ['flash stock gone', { ...batch, ...flash, less_quantity_rate: 0 }, '8起', '10'],
  ['an exposed goods that is a flash sale', { ...batch, ...flash, temp_type: 15, rule_position: 1, less_quantity_rate: 1 }, '9', '10'],
  ['an exposed goods that is none', { ...batch, ...flash, temp_type: 15, rule_position: 2, less_quantity_rate: 1 }, '8起', '10'],
  ['a newcomer\'s gift', { ...batch, temp_type: '14' }, '10', ''],
  ['a discount before a promotion', { discount_price: '6.66', promotion_price: '5', retail_price: '6.67' }, '6.66', '6.67'],
  ['an empty discount', { discount_price: '', retail_price: '12.80' }, '', '12.8'],
  ['a null promotion', { promotion_price: null, retail_price: '12.80', market_price: '12.81' }, '12.80', '12.81'],
  ['nothing dearer', { promotion_price: '10', retail_price: 10, market_price: '9.99' }, '10', ''],
  ['below one yuan without a market price', { retail_price: '0.5' }, '0.5', ''],
  ['only a market price', { market_price: '0.05' }, '0.05', ''],
])('prices %s', (_, prices, shown, struck) => {
  const { currentPrice, originalPrice, showTemporaryPrice } = useGoodsPrice({ goods_id: '1', ...prices })
  expect([currentPrice.value + (showTemporaryPrice.value ? '起' : ''), originalPrice.value]).toEqual([shown, struck])
})

it('follows the record', () => {
  const goods = shallowRef<GoodsItem>()
  const { currentPrice, tasteFreshPrice } = useGoodsPrice(goods)
  expect([currentPrice.value, tasteFreshPrice.value]).toEqual(['', ''])
  goods.value = { goods_id: '1', taste_fresh_price: 0.1 }
  expect([currentPrice.value, tasteFreshPrice.value]).toEqual(['0.1', '0.1'])
})
