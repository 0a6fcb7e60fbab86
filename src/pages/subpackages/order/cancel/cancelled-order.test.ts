import type { OrderDetail } from '@/api/order-records'
import { expect, it } from 'vitest'
import { leaveCancelled, listCancelledGoods } from './cancelled-order'

const group = (...names: string[]) => ({ order_list: names.map(name => ({ goods_list: [{ goods_id: name, name, pic_url: '', quantity: 1 }] })) })

function order(fields: Partial<OrderDetail>): OrderDetail {
  return { order_id: 1, code: '', created_time: 0, status: { code: 10, name: '' }, goods_list: group('own').order_list[0].goods_list, ...fields }
}

it.each([
  [{ type: 1 }, 'own'],
  [{ type: 1, children_order: { nationwide: group('n'), take: group('t'), delivery: group('d') } }, 'own t d n'],
  [{ type: 5, children_order: { take: group('t') } }, 't'],
  [{ type: 5, children_order: {} }, 'own'],
  [{ type: 8, children_order: { nationwide: { order_list: [{}] } } }, 'own'],
  [{ type: 5, status: { code: '20', name: '' }, children_order: { take: group('t') } }, 'own'],
])('lists for %o the goods %s', (fields, names) => {
  expect(listCancelledGoods(order(fields as Partial<OrderDetail>)).map(({ name }) => name).join(' ')).toBe(names)
})

const LIST = 'pages/subpackages/order/order-list'
const DETAIL = 'pages/subpackages/order/order-detail'

it.each([
  ['a single order', { type: 1 }, [DETAIL, LIST], { back: 1 }],
  ['one with a part to collect', { type: 1, children_order: { take: group('t') } }, [DETAIL, LIST], { back: 2 }],
  ['one with a part to collect', { type: 1, children_order: { take: group('t') } }, [LIST], { back: 1 }],
  ['one with a part to collect', { type: 1, children_order: { take: group('t') } }, [DETAIL, 'pages/index/index'], { tab: 1 }],
  ['booked goods of one way', { type: 5, children_order: { take: group('t') } }, [DETAIL], { back: 1 }],
  ['booked goods of two ways', { type: 5, children_order: { take: group('t'), delivery: group('d') } }, [DETAIL], { tab: 2 }],
  ['one parcel', { order_type: 8, children_order: { nationwide: group('a'), take: group('t', 'u') } }, [DETAIL], { back: 1 }],
  ['two parcels', { order_type: 8, children_order: { nationwide: group('a', 'b') } }, [], { tab: 8 }],
] as const)('after %s, %o over %o, goes on to %o', (_, fields, below, expected) => {
  expect(leaveCancelled(order(fields as Partial<OrderDetail>), [...below])).toEqual(expected)
})
