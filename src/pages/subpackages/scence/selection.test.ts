import type { SceneGoods } from '@/api/scenes'
import { expect, it } from 'vitest'
import { changeCount, exceedsOffer, getPrices, propose, select } from './selection'

const offer = { temp_type: 1, limit_amount: 2, promotion_price: '5' }

function create(fields: Partial<SceneGoods> = {}, stock: object = {}): SceneGoods {
  return { goods_id: '1', retail_price: '8', goods_quantity: { cart_num: 0, is_lack: 0, goods_quantity: '9', ...stock }, ...fields }
}

it.each<[string, SceneGoods, number, string, boolean]>([
  ['within an offer', create({ promotion_label: [offer] }), 2, '10.00', false],
  ['beyond an offer', create({ promotion_label: [offer] }), 3, '18.00', true],
  ['with the offer used in part', create({ promotion_label: [offer] }, { cart_num: 1 }), 2, '13.00', true],
  ['with the offer used up', create({ promotion_label: [offer] }, { cart_num: 2 }), 2, '16.00', false],
  ['with an offer for any number', create({ promotion_label: [{ ...offer, limit_amount: 0 }] }), 3, '15.00', false],
  ['with an activity that leaves the price', create({ promotion_label: [{ ...offer, temp_type: 6 }] }), 1, '8.00', false],
])('prices pieces %s', (_, goods, count, total, exceeds) => {
  expect([select(goods, count).totalPrice, exceedsOffer(goods, count)]).toEqual([total, exceeds])
})

it('compares with a higher usual price only', () => {
  expect(getPrices(create({ market_price: '12' })).struck).toBe('12')
  expect(getPrices(create({ market_price: '7' })).struck).toBeUndefined()
})

it('proposes what is recommended, as far as there are whole pieces', () => {
  const recommended = { is_recommend: 1, recommend_count: 3 }
  const goods = [
    create({ ...recommended, goods_id: 'weighed' }, { goods_quantity: '2.5' }),
    create({ ...recommended, goods_id: 'crumbs' }, { goods_quantity: '0.5' }),
    create({ ...recommended, goods_id: 'sold out' }, { is_lack: '1' }),
    { ...create({ ...recommended, goods_id: 'unknown' }), goods_quantity: undefined },
    create({ goods_id: 'usual' }),
  ]
  // A goods that is in two groups counts only once.
  expect(propose([...goods, ...goods]).map(({ id, count }) => [id, count])).toEqual([['weighed', 2]])
})

it('drops a goods with its last piece', () => {
  const selection = changeCount(changeCount([], create(), 2), create({ goods_id: '2' }), 1)
  expect(changeCount(selection, create(), 0).map(({ id }) => id)).toEqual(['2'])
})
