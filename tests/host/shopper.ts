import type { Member } from '../../services/data/members'
import type { Services } from '../../services/server'
import { DeliveryType } from '../../src/constants/delivery'

/** Loads Pinia's stores first, so that the returned function logs a member in at once, as an answered login does. */
async function loadLogin() {
  const { useTokenStore } = await import('@/store/modules/token')
  const { useUserStore } = await import('@/store/modules/user')
  return ({ chain }: Services, member: Member) => {
    const { token_type, token, refresh_token } = chain.sessions.open({ member })
    const { member_id, uid, name, mobile, score } = member
    useTokenStore().setToken(`${token_type} ${token}`, refresh_token)
    useUserStore().updateUserInfo({ id: String(member_id), uid, username: name, mobile, score, avatar: '' })
  }
}

/** Logs a member in. Pinia has to be installed, for example by `mountHook`. */
export async function logIn(services: Services, member: Member) {
  const keepLogin = await loadLogin()
  keepLogin(services, member)
}

/** Logs a member in and chooses a store that delivers. Pinia has to be installed, for example by `mountHook`. */
export async function enterStore(services: Services, deliveryType = DeliveryType.HELAN_DELIVERY, member = services.chain.members.all[1]) {
  const { useStoreStore } = await import('@/store/modules/store')
  const keepLogin = await loadLogin()
  keepLogin(services, member)
  useStoreStore().setCurrentStore({
    store_id: '1001',
    company_id: '1',
    name: '',
    is_deliverable: true,
    delivery_type_list: [{ delivery_type: deliveryType, name: '' }],
  })
  return member
}
