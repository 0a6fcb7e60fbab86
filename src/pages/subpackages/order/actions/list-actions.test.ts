import type { OrderListItem } from '@/api/order-records'
import { expect, it } from 'vitest'
import { arrangeActions } from './list-actions'

const store = { name: '会展店', mobile: '0592', store_id: 1 }

it.each([
  ['an unpaid order', { type: 1, status_pay: '1', status_cancel: 1 }, 10, 1, 0, '删除订单 取消订单 立即支付', ''],
  ['a delivered order', { type: 1, status_confirm: 1, pending_evaluation_status: '1', status_invoice: 1, status_refund: 1, status_again: 1, status_cancel: '0' }, 60, 1, 0, '联系门店 去评价 确认收货', '申请开票 售后/退款 再来一单 删除订单'],
  ['one that takes more goods', { type: 1, status_cancel: 1, status_refund: 1 }, 20, 1, '1', '售后/退款 联系门店 追加商品', '取消订单 删除订单'],
  ['one that goods are added to', { type: 1 }, 20, 1, 2, '删除订单 结束追加 联系门店', ''],
  ['cards to collect goods', { type: 3, status_refund: '0' }, 70, 1, 0, '联系门店', ''],
  ['a purchase in a store', { type: 6, status_invoice: 0 }, '70', 6, 0, '删除订单 电子小票 申请开票', ''],
  ['a purchase that was returned', { type: 6, status_invoice: 1 }, 98, 6, 0, '删除订单 电子小票', ''],
  ['an express parcel', { type: 5, order_delivery_type: 12 }, 50, 2, 0, '删除订单', ''],
  ['a store without a number', { type: 1, store: null }, 50, 1, 0, '删除订单', ''],
  ['one that others stand for', { type: 1, is_hide_button: 1 }, 50, 1, 0, '', ''],
])('offers for %s its buttons', (_, fields, code, listType, appendState, shown, more) => {
  const order = { order_id: 1, order_type: 1, created_time_sort: 0, store, ...fields, status: { code, name: '' } } as OrderListItem
  const actions = arrangeActions(order, listType, appendState)
  const words = (list: { label: string }[]) => list.map(({ label }) => label).join(' ')
  expect([words(actions.shown), words(actions.more)]).toEqual([shown, more])
})
