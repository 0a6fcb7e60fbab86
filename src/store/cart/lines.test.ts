import type { CartData } from '@/api/cart-data'
import { expect, it } from 'vitest'
import { readCart } from '@/api/read-cart'
import { countGoods, settledLines } from './lines'

const line = { cart_id: '1', goods_id: '7', cart_num: '2', is_selected: 1 }
const read = (answer: object) => readCart(answer as CartData)

it('reads a promotion without its terms, and counts that are text', () => {
  const cart = read({ hour: { bill: [{ promotion_bill: null, list: [line] }] } })
  expect(countGoods(cart, '7')).toEqual({ cart_num: 2, taste_fresh_num: 0 })
})

it.each([null, '', {}])('reads a cart with %j in place of its lists and its store', (none) => {
  const bill = { list: [line], exchange_sale: none, free_sale: none }
  const cart = read({ store: none, hour: { bill: [bill], full_court: { exchange_sale: none, list: none } }, book: none, lack_list: none })
  expect([countGoods(cart, '7').cart_num, settledLines(cart).length, cart.store.name]).toEqual([2, 1, undefined])
})

it.each([['0.00', 0], ['', 0], [undefined, 0], ['12.50', '12.50'], [3, 3]])('reads the amount %j that is missing to a free delivery as %j', (diff_delivery_amount, missing) => {
  const { hour, nationwide } = read({ hour: { bill: [], diff_delivery_amount }, nationwide: { list: [], diff_delivery_amount } })
  expect([hour?.diff_delivery_amount, nationwide?.diff_delivery_amount]).toEqual([missing, missing])
})
