import type { OrderDetail } from '@/api/order-records'
import { expect, it } from 'vitest'
import { readGoodsOrder } from './due-order'

const group = (count: number) => ({ order_list: Array.from({ length: count }, () => ({ goods_list: [] })) })

it.each<[Partial<OrderDetail>, isSplit: boolean, tab: string]>([
  [{ type: 1, order_type: 1 }, false, 'hour'],
  [{ type: 1, order_type: 1, children_order: {} }, false, 'hour'],
  [{ type: 1, order_type: 1, children_order: { delivery: group(1) } }, true, 'hour'],
  [{ type: 1, order_type: 1, children_order: [{}] as never }, true, 'hour'],
  [{ type: 5, order_type: 2, children_order: { delivery: group(1) } }, false, 'book'],
  [{ type: 5, order_type: 2, children_order: { delivery: group(1), take: group(1), nationwide: null } }, true, 'book'],
  [{ type: 8, order_type: 8, children_order: { nationwide: group(1) } }, true, 'nationwide'],
  [{ type: 7, order_type: 1, children_order: { delivery: group(2) } }, false, 'hour'],
])('pays %j as split: %j, on the tab %j', (order, isSplit, orderListTab) => {
  const detail = { order_id: 1, code: '', created_time: 0, status: { code: 10, name: '' }, ...order }
  expect(readGoodsOrder(detail)).toMatchObject({ status: '10', isSplit, orderListTab })
})
