import type { OrderDetail } from '@/api/order-records'
import { expect, it } from 'vitest'
import { DeliveryType } from '@/constants/delivery'
import { placeSections, sortPackages } from './place-sections'

const GROUPS = ['take', 'delivery', 'nationwide'] as const
const group = { order_list: [{ goods_list: [] }] }

function order(type: number, deliveryType: DeliveryType, held: readonly string[], fields: Partial<OrderDetail> = {}): OrderDetail {
  return {
    order_id: 1,
    code: '',
    created_time: 0,
    status: { code: 10, name: '' },
    type,
    order_delivery_type: deliveryType,
    children_order: Object.fromEntries(held.map(name => [name, group])),
    ...fields,
  }
}

const mixes = [1, 7, 5, 8].flatMap(kind => [DeliveryType.SELF, DeliveryType.HUMMINGBIRD].flatMap(mode =>
  Array.from({ length: 8 }, (_, bits) => [kind, mode, GROUPS.filter((_, at) => bits & 1 << at)] as const)))

it.each(mixes)('shows in an unpaid order of kind %s, delivered by %s, each part of %j once, and where it goes', (kind, mode, held) => {
  const names = placeSections(order(kind, mode, held)).flat().map(({ name }) => name)
  const count = (name: string) => names.filter(one => one === name).length
  GROUPS.forEach(name => expect([name, count(name)]).toEqual([name, held.includes(name) ? 1 : 0]))
  // Booked and nationwide orders show only the goods of their parts, if they have any.
  expect(count('goods')).toBe((kind === 5 || kind === 8) && held.length ? 0 : 1)
  expect(count('address')).toBeLessThanOrEqual(1)
  if (held.includes('nationwide') || (held.includes('delivery') && mode !== DeliveryType.SELF))
    expect(count('address')).toBe(1)
  if (held.includes('take') && kind !== 8)
    expect(count('pickup')).toBe(1)
})

const { SELF, HUMMINGBIRD } = DeliveryType
function describe(cards: ReturnType<typeof placeSections>) {
  return cards.map(sections => sections.map(({ name, hasBorder }) => `${hasBorder ? '_' : ''}${name}`).join(' ')).join(' | ')
}

it.each([
  [order(5, HUMMINGBIRD, ['take', 'nationwide']), false, 'pickup | append | take | address | nationwide'],
  [order(5, HUMMINGBIRD, ['take', 'delivery']), false, 'pickup | append | take | address | store _delivery'],
  [order(1, HUMMINGBIRD, ['nationwide']), false, 'address | append | goods nationwide'],
  [order(1, HUMMINGBIRD, ['nationwide', 'delivery', 'take']), false, 'address | append | store goods _nationwide _delivery | pickup take'],
  [order(1, SELF, ['nationwide']), false, 'pickup | append | store goods address nationwide'],
  [order(1, SELF, ['delivery', 'nationwide']), false, 'pickup | append | store goods | address delivery _nationwide'],
  [order(4, HUMMINGBIRD, [], { status: { code: '70', name: '' } }), false, 'store goods fees amount'],
  [order(3, SELF, [], { status: { code: '70', name: '' }, goods_list: [], hd_goods_list: [{}] as OrderDetail['hd_goods_list'] }), false, 'pickup | append | store hdGoods fees amount'],
  [order(3, SELF, [], { status: { code: '70', name: '' }, goods_list: [{}] as OrderDetail['goods_list'], hd_goods_list: [{}] as OrderDetail['hd_goods_list'] }), true, 'pickup | append | store hdGoods toggle goods fees amount'],
])('lays out %#', (record, isOpen, expected) => {
  expect(describe(placeSections(record, isOpen))).toBe(expected)
})

it('puts first what can also be collected, then what a rider brings', () => {
  const kinds = [3, undefined, 4, 1, 3].map(book_delivery_type => ({ goods_list: [], book_delivery_type }))
  expect(sortPackages(kinds).map(({ book_delivery_type }) => book_delivery_type)).toEqual([1, 4, 3, 3, undefined])
})
