import type { OrderDetail, RiderInfo } from '@/api/order-records'
import { expect, it } from 'vitest'
import { describeStatus } from './describe-status'

const status = (code: number | string, fields = {}) => ({ status: { code, name: '进行中', tip: '提示', ...fields } })
const child = { order_list: [{ goods_list: [] }] }

it.each([
  ['a delivery', { ...status(50), type: 1, pre_delivery_desc: '预计18:30送达', pre_delivery_tip: '骑手正在赶来' }, ['预计18:30送达', '骑手正在赶来']],
  ['a delivery at a fixed time', { ...status(50), type: 7, pre_delivery_desc: '18:00前' }, ['定时达 | 18:00前']],
  ['a late delivery', { ...status('55'), type: 1, delivery_timeout_notice: '已超时5分钟' }, ['提示', '已超时5分钟']],
  ['a pickup', { ...status(40), type: 1, delivery_type: 1, take_time: '18:00' }, ['预计提货时间 18:00', '提示']],
  ['an unpaid pickup', { ...status(10), type: 1, delivery_type: 1, take_time: '18:00' }, ['提示']],
  ['an unpaid order of several', { ...status(10), type: 1, children_order: { take: child }, pre_delivery_desc: '今天', pre_delivery_tip: '快' }, []],
  ['a cancelled order', { ...status(99, { content: { reason: '不要了' }, tip: '' }), type: 1 }, ['取消原因：不要了']],
  ['a refund under way', { ...status(97, { content: { reason: '坏了' } }), type: 1 }, ['提示']],
  ['a refused refund', { ...status(96, { content: { reason: '坏了' }, tip: '' }), type: 1, refund: { store_memo: '已过期' } }, ['售后原因：坏了', '售后失败原因：已过期']],
  ['a delivery without a time', { ...status(70), type: 1, delivery_type: 0, finished_time: '0' }, ['提示']],
  ['parcels from afar', { ...status(50), type: 8, pre_delivery_desc: '三天' }, ['提示']],
] as const)('tells of %s', (_, fields, lines) => {
  expect(describeStatus({ order_id: 1, code: '', created_time: 0, ...fields } as unknown as OrderDetail).lines).toEqual(lines)
})

const rider: RiderInfo = { distance: 800, staus: '50' }

it.each([
  [1, 50, rider, 'rider'],
  [1, 50, undefined, undefined],
  [1, 70, undefined, 'log'],
  [1, 70, rider, 'rider'],
  [4, 70, undefined, undefined],
  [8, 50, rider, undefined],
])('leads from kind %s in state %s with %o to %s', (type, code, riderInfo, expected) => {
  expect(describeStatus({ order_id: 1, code: '', created_time: 0, type, ...status(code) }, riderInfo).leadsTo).toBe(expected)
})
