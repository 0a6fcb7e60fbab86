import { afterAll, expect, it, vi } from 'vitest'
import { startServices } from '../../../../../../services/server'
import { createHost, enterStore, mountHook } from '../../../../../../tests/host'

const services = await startServices()
const [member] = services.chain.members.all
afterAll(services.stop)

it('offers what can still go into the bag, and lets the customer try again after a failure', async () => {
  createHost({ services })
  vi.spyOn(console, 'error').mockReturnValue()
  services.fail('store', 'api/store/getrecommendgoods', { kind: 'refusal', errno: '5', errmsg: '' })
  const { useAppendGoods } = await import('./use-append-goods')
  const { result: { answer, state, reload } } = await mountHook(useAppendGoods)
  const { useUserStore } = await import('@/store/modules/user')
  await useUserStore().login({ access_token: member.mobile }, 'sso')
  await enterStore(services, undefined, member)
  await vi.waitFor(() => expect(state.value).toBe('error'))

  services.heal()
  const goods = [1, 2, 4].map(business_type => ({ goods_id: String(business_type), business_type }))
  services.fail('store', 'api/store/getrecommendgoods', { kind: 'answer', data: goods })
  await reload()
  await vi.waitFor(() => expect(answer.value?.map(({ goods_id }) => goods_id)).toEqual(['1']))
})
