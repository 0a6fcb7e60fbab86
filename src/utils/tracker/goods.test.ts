import type { GoodsItem } from '@/api/goods'
import { expect, it } from 'vitest'
import { describeGoods } from './goods'

const goods: GoodsItem = { goods_id: '1', key_id: 'k1', name: '菠菜', retail_price: '5.90' }

it.each<[string, Partial<GoodsItem>, object]>([
  ['no offer', {}, { is_active: '否', active_price: '5.90' }],
  ['promotion of 0', { promotion_price: '0.00' }, { is_active: '否', active_price: '5.90' }],
  ['promotion at the retail price', { promotion_price: 5.9 }, { is_active: '否', active_price: '5.90' }],
  ['promotion by number, not by text', { promotion_price: '10.5', retail_price: '9.9' }, { is_active: '否', active_price: '9.9' }],
  ['promotion', { promotion_price: '4.90' }, { is_active: '是', active_price: '4.90' }],
  ['taste-fresh before promotion', { promotion_price: '4.90', taste_fresh_price: '1' }, { is_active: '是', active_price: '1' }],
  ['tag and rank', { goods_tag_id: '3', goods_tag: '新品', goods_rank: { rank_id: '8', name: '叶菜榜' } }, { sku_tag_ids: '3,8', sku_tag_names: '新品,叶菜榜' }],
  ['rank only, sold out', { goods_rank: { rank_id: '8', name: '叶菜榜' }, is_lack: 1 }, { sku_tag_ids: '8', sale_status: '售罄' }],
])('describes goods with %s', (_, fields, expected) => {
  expect(describeGoods({ ...goods, ...fields })).toMatchObject(expected)
})
