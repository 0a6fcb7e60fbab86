import type { InStoreGoodsLine, InStoreOrder } from '@/api/in-store-records'
import { expect, it } from 'vitest'
import { receiptRows } from './receipt-rows'

const goods = { goods_name: '苹果', goods_id: 1, code: '', code2: '6901', count: '1.250', original_price: '10', current_price: '9.9', real_amt: '12.38', discount_amount: '0.12', refund_count: '0.25' }

function read(fields: Partial<InStoreOrder>) {
  const rows = receiptRows({ order_id: 1, code: 'A', created_time: 0, status: { code: 70, name: '' }, goods_list: [goods], ...fields })
  const value = (label: string) => rows.map(row => row.kind === 'pair' && row.label === `${label}：` ? row.value : undefined).find(text => text !== undefined)
  return { rows, value, bought: rows.find(row => row.kind === 'goods') }
}

it('tells of goods what they cost and what came back', () => {
  expect(read({}).bought).toMatchObject({ code: '6901', count: '1.25', amount: '¥12.38', returned: '退货*0.25' })
  expect(read({ status: { code: '99', name: '' } }).bought).toMatchObject({ returned: '' })
  expect(read({ goods_list: [{ goods_name: '苹果' } as InStoreGoodsLine] }).bought).toMatchObject({ price: '¥0', amount: '¥0' })
})

it.each([
  [{ account_id: '', score: 12, current_score: 0 }, undefined, '0', '0', true],
  [{ account_id: 'M1', score: '12.00', current_score: '340' }, 'M1', '12', '340', false],
  [{ account_id: 'M1', score: 0, current_score: null }, 'M1', '0', '查看积分', false],
])('tells with %o of the points', (fields, account, score, total, hasNote) => {
  const { rows, value } = read(fields)
  expect([value('积分账号'), value('本次积分'), value('累计积分')]).toEqual([account, score, total])
  expect(rows.some(({ kind }) => kind === 'note')).toBe(hasNote)
})
