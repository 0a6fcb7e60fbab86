import type { MapPoint } from '@/components/base/map-view/map'
import { expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import { createHost, mountHook } from '../../../../../tests/host'

const QUANZHOU = { latitude: 24.8951, longitude: 118.6049 }
const PHONE = { latitude: 24.4841, longitude: 118.1842 }

it.each([
  ['moves the map to the phone', PHONE, false, [PHONE]],
  ['leaves the map where the customer has moved it before the phone was found', PHONE, true, []],
  ['also when the phone was not found', undefined, true, []],
])('%s', async (_, position, isMoved, moves) => {
  createHost()
  const { useLocationStore } = await import('@/store/modules/location')
  const { useDeviceCentre } = await import('./use-device-centre')
  const centre = shallowRef<MapPoint>({ latitude: 24.475241, longitude: 118.189563 })
  const moveTo = vi.fn()
  const { result: { locate } } = await mountHook(() => useDeviceCentre(centre, moveTo))
  const place = useLocationStore()
  vi.spyOn(place, 'updateLocation').mockResolvedValue()
  vi.spyOn(place, 'getLocation').mockImplementation(async () => {
    if (isMoved)
      centre.value = QUANZHOU
    return position ?? Promise.reject(new Error('no position'))
  })
  await locate()
  expect(moveTo.mock.calls.map(([point]) => point)).toEqual(moves)
})
