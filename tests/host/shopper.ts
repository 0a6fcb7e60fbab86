import type { Services } from '../../services/server'
import { DeliveryType } from '../../src/constants/delivery'

/** Logs a member in and takes them to a store that delivers; needs the app's stores. */
export async function enterStore({ chain }: Services, deliveryType = DeliveryType.HELAN_DELIVERY) {
  const { useTokenStore } = await import('@/store/modules/token')
  const { useStoreStore } = await import('@/store/modules/store')
  const [, member] = chain.members.all
  const { token_type, token, refresh_token } = chain.sessions.open({ member })
  useTokenStore().setToken(`${token_type} ${token}`, refresh_token)
  useStoreStore().setCurrentStore({
    store_id: '1001',
    company_id: '1',
    name: '',
    is_deliverable: true,
    delivery_type_list: [{ delivery_type: deliveryType, name: '' }],
  })
  return member
}
