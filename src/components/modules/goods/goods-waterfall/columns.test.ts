import { expect, it } from 'vitest'
import { dealColumns } from './columns'

const ids = (columns: ReturnType<typeof dealColumns>) => columns.map(column => column.map(({ goods }) => goods.goods_id).join(''))
const list = ['1', '2', '3', '4', '5'].map(goods_id => ({ goods_id }))

it('deals goods out to the columns in turn', () => {
  expect(ids(dealColumns(list, 2))).toEqual(['135', '24'])
  expect(ids(dealColumns(list, 3))).toEqual(['14', '25', '3'])
  expect(ids(dealColumns([], 3))).toEqual(['', ''])
})

it('gives each card a key of its own, and a new one when its count changes', () => {
  const keys = (...counts: number[]) => dealColumns(counts.map(cart_num => ({ goods_id: '1', cart_num })), 2).flat().map(({ key }) => key)
  const before = keys(1, 1)
  const after = keys(1, 2)
  expect(new Set(before).size).toBe(2)
  expect(after[0]).toBe(before[0])
  expect(after[1]).not.toBe(before[1])
})
