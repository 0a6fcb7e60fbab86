import { afterEach, expect, it, vi } from 'vitest'
import { getPayCountdown, hasMergedChildOrders } from './orders'

afterEach(() => void vi.useRealTimers())

it.each([
  [0, 15, 0],
  [270, 10, 30],
  [899, 0, 1],
  [900, 0, 0],
  [5000, 0, 0],
  [-60, 16, 0],
])('gives an order that was made %s s ago %s min %s s to be paid', (age, minutes, seconds) => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  expect(getPayCountdown(1_800_000_000 - age)).toEqual({ minutes, seconds })
})

const group = (count: number) => ({ order_list: Array.from({ length: count }, () => ({ goods_list: [] })) })

it.each([
  ['an instant order', { type: 1 }, { delivery: group(1) }, true],
  ['an instant order by its order type', { type: 5, order_type: '1' }, { take: group(1) }, true],
  ['an instant order without parts', { type: 1 }, { take: group(0), delivery: null }, false],
  ['a booked order', { type: 5 }, { delivery: group(1) }, false],
  ['a booked order of two ways', { type: 5 }, { delivery: group(1), take: group(1) }, true],
  ['a booked order of two parcels', { type: 5 }, { delivery: group(2) }, true],
  ['an unsplit order', { type: 1 }, undefined, false],
])('knows whether %s holds others', (_, order, children_order, expected) => {
  expect(hasMergedChildOrders({ ...order, children_order })).toBe(expected)
})
