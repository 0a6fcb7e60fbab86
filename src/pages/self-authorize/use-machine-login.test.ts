import type { Services } from '../../../services/server'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { startServices } from '../../../services/server'
import { createHost, fire, mountHook, passTime } from '../../../tests/host'

const AUTHORIZE = 'v1/applogin/authorize'

let services: Services

beforeEach(async () => {
  services = await startServices()
  for (const level of ['error', 'log'] as const)
    vi.spyOn(console, level).mockReturnValue()
})
afterEach(() => services.stop())

async function scan(isMember = true) {
  const host = createHost({ services, page: 'pages/self-authorize/index' })
  const { useMachineLogin } = await import('./use-machine-login')
  const { result: machine } = await mountHook(useMachineLogin)
  const { useUserStore } = await import('@/store/modules/user')
  if (isMember)
    await useUserStore().login({ access_token: '13800000001' }, 'sso')
  await fire('load', { scene: 'DECODE_MACHINE' })
  await fire('ready')
  return { host, machine, route: () => host.pages.stack.at(-1)?.route }
}

it('lets the machine log in and shows the member code', async () => {
  const { host, machine, route } = await scan()
  expect([machine.storeName.value, machine.deviceName.value]).toEqual(['禾岚会展店', 'SC-1001-01'])
  await machine.authorize()
  await vi.waitFor(() => expect(route()).toBe('pages/member-pay/index'))
  expect(host.pages.stack).toHaveLength(1)
  expect(services.chain.machines.tickets.get('ticket-1001')).toBe(10001)
})

it('leaves a member alone who has gone on before the answer came', async () => {
  const { host, machine, route } = await scan()
  services.fail('user-centre', AUTHORIZE, { kind: 'slow', ms: 50 })
  const authorizing = machine.authorize()
  await fire('hide')
  host.pages.stack.push({ route: 'pages/search/index' } as never)
  await authorizing
  await new Promise(resolve => setTimeout(resolve, 100))
  expect(route()).toBe('pages/search/index')
})

it('names the machine to a guest, behind the login page', async () => {
  const { machine, route } = await scan(false)
  await vi.waitFor(() => expect(route()).toBe('pages/subpackages/login/index'))
  expect(machine.storeName.value).toBe('禾岚会展店')
})

it('tells why the machine may not log in; the member can try again', async () => {
  vi.useFakeTimers()
  const { host, machine, route } = await scan()
  services.fail('user-centre', AUTHORIZE, { kind: 'refusal', errno: '1', errmsg: '授权码已失效' }, 1)
  services.fail('user-centre', AUTHORIZE, { kind: 'cut' }, 1)
  await machine.authorize()
  await machine.authorize()
  await passTime(3000)
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(['授权码已失效', '授权失败'])
  expect([host.ui.loading, route()]).toEqual([null, 'pages/self-authorize/index'])
})

it('reads the code again when the first try failed and the user pulls down', async () => {
  services.fail('store', 'api/voucher/scenedecode', { kind: 'cut' }, 1)
  const { host, machine } = await scan()
  expect(machine.storeName.value).toBe('')
  const stop = vi.fn()
  Object.assign(host.uni, { stopPullDownRefresh: stop })
  await fire('pullDownRefresh')
  expect(machine.storeName.value).toBe('禾岚会展店')
  expect(stop).toHaveBeenCalledOnce()
})
