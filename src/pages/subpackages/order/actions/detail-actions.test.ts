import type { OrderDetail } from '@/api/order-records'
import { expect, it } from 'vitest'
import { detailActions } from './detail-actions'

it.each([
  [{ status_cancel: 1, status_invoice: '1', status_refund: 1, status_refund_detail: 1, pending_evaluation_status: 1 }, '取消订单 申请开票 售后/退款 售后详情', true],
  [{ status_cancel: 1, status_invoice: 1, status_confirm: 1, pending_evaluation_status: '1' }, '取消订单 申请开票 去评价 确认收货', true],
  [{ type: 3, status_again: 1 }, '', false],
  [{ status_invoice: 2 }, '', true],
  [{ status_pay: '1' }, '', true],
  [{ pending_evaluation_status: 1 }, '去评价', false],
  [{ status_cancel: '0', status_again: '0' }, '', false],
])('offers for %o "%s"', (fields, labels, hasBar) => {
  const order: OrderDetail = { order_id: 1, code: '', created_time: 0, status: { code: 20, name: '' }, ...fields }
  expect(detailActions(order)).toMatchObject({ hasBar })
  expect(detailActions(order).actions.map(({ label }) => label).join(' ')).toBe(labels)
})
