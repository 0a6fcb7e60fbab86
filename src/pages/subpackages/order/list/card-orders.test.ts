import type { CardOrderListItem } from '@/api/order-records'
import { expect, it } from 'vitest'
import { describeCardOrder } from './card-orders'

const order: CardOrderListItem = { order_id: '7', status: { code: '70', name: '已完成' }, goods_list: [] }

it.each([[' 1800000000 ', 1800000000], ['', 0], ['bald', 0], [0, 0], [-5, 0], [undefined, 0]])('reads the time %j as %s', (created_time, created) => {
  expect(describeCardOrder({ ...order, created_time }).created).toBe(created)
})

it.each([
  [{}, '查看详情'],
  [{ status_again: 1 }, ''],
  [{ status_pay: '1', status_cancel: 1, status_card: 0 }, '取消订单 立即支付'],
])('offers with %o "%s"', (flags, labels) => {
  expect(describeCardOrder({ ...order, ...flags }).actions.map(({ label }) => label).join(' ')).toBe(labels)
})
