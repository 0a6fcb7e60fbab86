import { expect, it } from 'vitest'
import { createHost, mountPlainHook } from '../../../../../tests/host'
import { useMapCentre } from './use-map-centre'

const XIAMEN = { latitude: 24.4841, longitude: 118.1842 }
const QUANZHOU = { latitude: 24.8951, longitude: 118.6049 }

it('ends where it was sent last, however soon that followed and however long the map takes', async () => {
  createHost()
  const { map, centre, moveTo } = mountPlainHook(useMapCentre).result
  const arrivals: (() => void)[] = []
  map.value = { moveTo: () => new Promise(resolve => arrivals.push(resolve)) }
  moveTo(XIAMEN)
  moveTo(QUANZHOU)
  for (const arrive of arrivals.reverse())
    arrive()
  await Promise.resolve()
  expect([arrivals.length, centre.value]).toEqual([2, QUANZHOU])
})
