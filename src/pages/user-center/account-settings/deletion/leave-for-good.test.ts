import { expect, it, vi } from 'vitest'
import { createHost, installStores } from '../../../../../tests/host'

it('brings nothing of the deleted member back when the phone is used again', async () => {
  const { storage } = createHost({ page: 'pages/user-center/account-settings/confirm-deletion' })
  await installStores()
  const { useAddressSearchStore } = await import('@/pages/subpackages/address-manage/search/search-history')
  const { leaveForGood } = await import('./leave-for-good')
  const addresses = useAddressSearchStore()
  addresses.appendHistory('阳光花园')
  storage.set('searchWords', '["番茄"]')
  storage.set('app_launched', '1')
  storage.set('__DC_STAT_UUID', 'this phone')

  await leaveForGood()
  addresses.appendHistory('软件园')
  await vi.waitFor(() => expect(storage.get('address-search')).toBe('{"searchHistory":["软件园"]}'))
  expect([storage.has('searchWords'), storage.get('app_launched'), storage.get('__DC_STAT_UUID')]).toEqual([false, '1', 'this phone'])
})
