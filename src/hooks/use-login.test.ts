import { afterAll, afterEach, beforeEach, expect, it, vi } from 'vitest'
import { startServices } from '../../services/server'
import { createHost, mountHook } from '../../tests/host'

const services = await startServices()
const LOGIN_PAGE = 'pages/subpackages/login/index'

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.unstubAllEnvs())
afterAll(services.stop)

async function openPage({ page = 'pages/index/index', storage = {}, wechatCode = 'wechat-guest' } = {}) {
  const host = createHost({ services, page, storage: new Map(Object.entries(storage)) })
  host.device.wechatCode = wechatCode
  const { useLogin } = await import('./use-login')
  const { useUserStore } = await import('@/store/modules/user')
  const { result } = await mountHook(useLogin)
  const pop = { open: vi.fn(), openPrivacy: vi.fn() }
  result.loginPop.value = pop
  return { ...result, host, pop, user: useUserStore() }
}

it.each([
  { page: 'pages/index/index', opened: [`navigateTo /${LOGIN_PAGE}`] },
  { page: LOGIN_PAGE, opened: [] },
])('brings a guest of the phone app from $page to the login page', async ({ page, opened }) => {
  const { handleLogin, host, pop } = await openPage({ page })
  await handleLogin()
  await vi.waitFor(() => expect(host.pages.opened).toEqual(opened))
  expect(pop.open).not.toHaveBeenCalled()
})

it('lets who has no number yet give one, and stays out of a logout', async () => {
  const { handleLogin, host, user } = await openPage()
  await user.login({ code: 'wechat-guest' }, 'wechat')
  await handleLogin()
  await vi.waitFor(() => expect(host.pages.opened).toEqual(['navigateTo /pages/subpackages/login/bind-mobile/index?type=new']))

  await user.logout()
  host.pages.opened.length = 0
  await handleLogin()
  expect(host.pages.opened).toEqual([])
})

it.each([
  { who: 'has not agreed to the privacy terms', storage: {}, wechatCode: 'wechat-member', opens: 'openPrivacy', isLogin: false },
  { who: 'WeChat account has no member', storage: { isAgreePrivacy: 'true' }, wechatCode: 'wechat-guest', opens: 'open', isLogin: true },
  { who: 'is a member', storage: { isAgreePrivacy: 'true' }, wechatCode: 'wechat-member', opens: undefined, isLogin: true },
])('logs in silently in the mini program; user $who', async ({ opens, isLogin, ...phone }) => {
  vi.stubEnv('UNI_PLATFORM', 'mp-weixin')
  const { handleLogin, host, pop, user } = await openPage(phone)
  await handleLogin()
  expect(Object.entries(pop).filter(([, open]) => open.mock.calls.length).map(([name]) => name)).toEqual(opens ? [opens] : [])
  expect(user.isLogin).toBe(isLogin)
  expect(host.pages.opened).toEqual([])
})
