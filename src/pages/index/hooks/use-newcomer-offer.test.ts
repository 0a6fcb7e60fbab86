import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { createHost, enterStore, letCallsEnd, logIn, mountHook, openServices } from '../../../../tests/host'

const services = await openServices()
const CALL = 'api/newuser/info'
const gifts = () => services.callsTo(CALL).map(({ body }) => (body as { new_user_gift_id?: string }).new_user_gift_id)

it('claims the gift of a scanned code once, for a member, though the store changes meanwhile', async () => {
  createHost({ services, page: 'pages/index/index' })
  const { useNewcomerOffer } = await import('./use-newcomer-offer')
  const { result: { giftError } } = await mountHook(() => useNewcomerOffer(ref({ new_user_gift_id: 'leaflet-2026' })))
  const { useLocationStore } = await import('@/store/modules/location')
  const { useStoreStore } = await import('@/store/modules/store')
  const { useUserStore } = await import('@/store/modules/user')
  const member = await enterStore(services)
  // A login of somebody who is not a member yet.
  useUserStore().userInfo = null
  await useLocationStore().updateLocation()
  await vi.waitFor(() => expect(gifts()).toEqual([undefined]))

  services.fail('store', CALL, { kind: 'slow', ms: 200 }, 1)
  await logIn(services, member)
  await vi.waitFor(() => expect(gifts()).toContain('leaflet-2026'))
  useStoreStore().setCurrentStore({ store_id: '1002', company_id: '1', name: '', is_deliverable: true, delivery_type_list: [] })
  await vi.waitFor(() => expect(giftError.value?.msg).toContain('老朋友'))
  await letCallsEnd()
  expect(gifts().filter(Boolean)).toEqual(['leaflet-2026'])
})
