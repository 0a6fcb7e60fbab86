import { expect, it } from 'vitest'
import { nextTick, shallowReactive, shallowRef } from 'vue'
import { mountPlainHook } from '../../../../tests/host'
import { useMapCamera } from './use-map-camera'

const store = { latitude: 24.5, longitude: 118.2 }
const home = { latitude: 24.4, longitude: 118.1 }

it('ends at the middle that it was given along with points, at first and later', async () => {
  const moves: unknown[] = []
  const surface = shallowRef({
    moveTo: async (point: object) => void moves.push(point),
    fit: (points: object[]) => void moves.push(points),
  })
  const wanted = shallowReactive({ center: store, includePoints: [home], edge: 8 })
  mountPlainHook(() => useMapCamera(wanted, surface))
  expect(moves).toEqual([[home], store])

  Object.assign(wanted, { center: home, includePoints: [store] })
  await nextTick()
  expect(moves.slice(2)).toEqual([[store], home])

  wanted.includePoints = [store, home]
  await nextTick()
  expect(moves.slice(4)).toEqual([[store, home]])
})
