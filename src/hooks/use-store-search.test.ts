import { afterAll, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { startServices } from '../../services/server'
import { createHost, mountHook } from '../../tests/host'

const services = await startServices()
afterAll(services.stop)

it('takes no answer to the last word for one to the next, where there is no network', async () => {
  createHost({ services })
  const { onlineManager } = await import('@tanstack/vue-query')
  const { StoreSortType } = await import('@/constants/store')
  const { useStoreSearch } = await import('./use-store-search')
  const keyword = ref('')
  const { result: { data, isPending, isError } } = await mountHook(() => useStoreSearch({ keyword, sortBy: StoreSortType.OVERALL }))
  const found = () => [data.value?.map(({ name }) => name), isPending.value, isError.value]
  await vi.waitFor(() => expect(data.value?.length).toBeGreaterThan(1))

  onlineManager.setOnline(false)
  services.fail('store', 'api/store/search', { kind: 'cut' }, 1)
  keyword.value = '五缘湾'
  await vi.waitFor(() => expect(found()).toEqual([undefined, false, true]))
  onlineManager.setOnline(true)
  await vi.waitFor(() => expect(found()).toEqual([['禾岚五缘湾店'], false, false]))
})

it('takes an answer that is no list for none', async () => {
  createHost({ services })
  services.fail('store', 'api/store/search', { kind: 'answer', data: '' })
  const { StoreSortType } = await import('@/constants/store')
  const { useStoreSearch } = await import('./use-store-search')
  const { result: { data, isPending } } = await mountHook(() => useStoreSearch({ keyword: ref(''), sortBy: StoreSortType.OVERALL }))
  await vi.waitFor(() => expect(isPending.value).toBe(false))
  expect(data.value).toBeUndefined()
})
