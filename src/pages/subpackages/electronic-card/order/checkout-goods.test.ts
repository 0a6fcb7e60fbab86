import type { ElectronicCardOrderLine } from '@/api/order-records'
import { expect, it } from 'vitest'
import { listCheckoutGoods, toCheckoutGoodsItem, toCheckoutGoodsItems } from './checkout-goods'

const line: ElectronicCardOrderLine = { goods_id: '1', name: '礼卡', pic_url: '' }

it.each([
  [{ quantity: '2.9', type: '3' }, [2, '', true]],
  [{ quantity: 1, type: 3, retail_price: 10 }, [1, '10', true]],
  [{ quantity: -1, type: '1' }, [0, '', false]],
  [{ quantity: 'many' }, [0, '', false]],
])('reads the line %o', (fields, read) => {
  const { quantity, retail_price, isGift } = toCheckoutGoodsItem({ ...line, ...fields } as ElectronicCardOrderLine)
  expect([quantity, retail_price, isGift]).toEqual(read)
})

it('shows only the gifts that are earned and still there', () => {
  const group = (is_standard: boolean) => ({
    goods_list: [{ ...line, quantity: 3 }],
    free_sale_list: [{ ...line, free_stock: '2' }, { ...line, free_stock: 0 }],
    bill: { is_standard },
  })
  const rows = listCheckoutGoods({ company_id: 1, virtual_goods: [group(true), group(false), {}] })
  expect(rows.map(({ quantity, isGift }) => [quantity, isGift])).toEqual([[3, false], [2, true], [3, false]])
})

it('takes an empty text for an empty list', () => {
  const none = '' as unknown as undefined
  expect(toCheckoutGoodsItems(none)).toEqual([])
  expect(listCheckoutGoods({ company_id: 1, virtual_goods: [{ goods_list: none, free_sale_list: none, bill: { is_standard: true } }] })).toEqual([])
  expect(listCheckoutGoods({ company_id: 1, virtual_goods: none })).toEqual([])
})
