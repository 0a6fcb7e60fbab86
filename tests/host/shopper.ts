import type { Member } from '../../services/data/members'
import type { Services } from '../../services/server'
import { DeliveryType } from '../../src/constants/delivery'

/** The token of a new login, as the app keeps it. */
function openLogin({ chain }: Services, member: Member) {
  const { token_type, token, refresh_token } = chain.sessions.open({ member })
  return [`${token_type} ${token}`, refresh_token] as const
}

/** Logs a member in; needs the app's stores. */
export async function logIn(services: Services, member: Member) {
  const { useTokenStore } = await import('@/store/modules/token')
  useTokenStore().setToken(...openLogin(services, member))
}

/** Logs a member in and takes them to a store that delivers; needs the app's stores. */
export async function enterStore(services: Services, deliveryType = DeliveryType.HELAN_DELIVERY, member = services.chain.members.all[1]) {
  const { useTokenStore } = await import('@/store/modules/token')
  const { useStoreStore } = await import('@/store/modules/store')
  useTokenStore().setToken(...openLogin(services, member))
  useStoreStore().setCurrentStore({
    store_id: '1001',
    company_id: '1',
    name: '',
    is_deliverable: true,
    delivery_type_list: [{ delivery_type: deliveryType, name: '' }],
  })
  return member
}
