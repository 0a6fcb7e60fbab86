import { afterAll, beforeEach, expect, it } from 'vitest'
import { startServices } from '../../../services/server'
import { createHost, fire, letCallsEnd, mountHook } from '../../../tests/host'

const services = await startServices()
beforeEach(() => void (services.received.length = 0))
afterAll(services.stop)

it('finds a store once the phone is located, and again on the next visit when it was cleared', async () => {
  createHost({ services, page: 'pages/index/index' })
  const { useNearestStore } = await import('./use-nearest-store')
  await mountHook(useNearestStore)
  const { useStoreStore } = await import('@/store/modules/store')
  const { useLocationStore } = await import('@/store/modules/location')
  const store = useStoreStore()
  const searches = () => services.callsTo('api/store/search').length

  await letCallsEnd()
  expect(searches()).toBe(0)
  await useLocationStore().updateLocation()
  await letCallsEnd()
  expect(store.storeId).toBe('1001')

  await fire('hide')
  store.clearStore()
  await letCallsEnd()
  expect(store.storeId).toBe('')
  await fire('show')
  await letCallsEnd()
  expect(store.storeId).toBe('1001')
})
