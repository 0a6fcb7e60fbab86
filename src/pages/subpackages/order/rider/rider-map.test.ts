import type { RiderInfo } from '@/api/order-records'
import { expect, it } from 'vitest'
import { drawRider, formatRiderDistance, maskRiderName } from './rider-map'

const rider: RiderInfo = {
  status: '50',
  staus: '50',
  store_name: '会展店',
  store_latitude: '24.48',
  store_longitude: '118.18',
  driver_latitude: '24.50',
  driver_longitude: '118.20',
  user_latitude: 24.52,
  user_longitude: 118.22,
}

it.each([[999, '999m'], [1000, '1km'], [1050, '1.1km'], ['1250', '1.3km']])('writes %s m as %s', (metres, text) => {
  expect(formatRiderDistance(metres)).toBe(text)
})

it.each([['王', '王'], ['王王', '王*'], ['欧阳锋', '欧*锋'], [undefined, ''], [null, '']])('hides %s as %s', (name, masked) => {
  expect(maskRiderName(name)).toBe(masked)
})

it.each([[1501, 13], [1500, 14], [230, 17], [231, 16], [51, 18], [50, 19]])('shows %s m at zoom %s', (distance, scale) => {
  expect(drawRider({ ...rider, distance }, '').scale).toBe(scale)
})

it.each([
  ['delivering', { distance: 800 }, ['right_rider', 'avatar_arrow', 'me'], [24.51, 118.21]],
  ['on the way to the store', { distance: 800, staus: '40', status: '40' }, ['store', 'avatar_arrow', 'left_rider'], [24.49, 118.19]],
  ['in the store', { distance: 2, staus: '40', status: '40' }, ['rider_in_store'], [24.48, 118.18]],
  ['somewhere else', { distance: 800, staus: '60', status: '60' }, [], []],
  ['without a position', { distance: 800, driver_latitude: '' }, [], []],
])('draws a rider %s', (_, fields, pictures, center) => {
  const map = drawRider({ ...rider, ...fields }, 'me.png')
  expect(map.markers.map(({ iconPath }) => /(\w+)\.png$/.exec(iconPath)?.[1])).toEqual(pictures)
  expect([map.center?.latitude, map.center?.longitude].filter(Boolean).map(degrees => Number(degrees!.toFixed(2)))).toEqual(center)
})
