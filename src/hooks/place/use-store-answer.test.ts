import { expect, it, vi } from 'vitest'
import { createHost, installStores, letCallsEnd, mountHook, openServices } from '../../../tests/host'

const services = await openServices()

it('asks a store once there is one, and looks for it again on demand', async () => {
  createHost({ services, page: 'pages/rank/index' })
  const { queryClient } = await installStores()
  queryClient.setDefaultOptions({ queries: { retry: false } })
  const { useStoreAnswer } = await import('./use-store-answer')
  const { useStoreStore } = await import('@/store/modules/store')
  const ask = vi.fn(async () => [useStoreStore().storeId])
  const { result } = await mountHook(() => useStoreAnswer({ queryKey: ['goods of the store'], ask }))
  expect(result.state.value).toBe('loading')

  services.fail('store', 'api/store/search', { kind: 'status', status: 502 }, 1)
  const { useLocationStore } = await import('@/store/modules/location')
  await useLocationStore().updateLocation()
  await letCallsEnd()
  expect([result.state.value, ask.mock.calls.length]).toEqual(['error', 0])

  await result.retry()
  await letCallsEnd()
  expect([result.state.value, result.answer.value]).toEqual(['there', ['1001']])
})
