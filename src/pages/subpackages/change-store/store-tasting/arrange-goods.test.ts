import type { TastingGoods } from '@/api/store-visit'
import { expect, it } from 'vitest'
import { arrangeGoods } from './arrange-goods'

function goodsOf(ids: string) {
  return [...ids].map((id): TastingGoods =>
    ({ goods_id: id, name: id, pic_url: '', retail_price: 1, is_lack: id === id.toUpperCase() ? 1 : 0 }))
}

// A capital letter is a goods that is out of stock.
it.each([
  ['aB', 'a', 'B'],
  ['ab', 'ab', ''],
  ['Abcde', 'b', 'cdeA'],
  ['ABC', '', 'ABC'],
  ['', '', ''],
])('shows %s with %s large and %s small', (goods, large, small) => {
  const arranged = arrangeGoods(goodsOf(goods))
  expect(arranged).toEqual({ large: goodsOf(large), small: goodsOf(small) })
})
