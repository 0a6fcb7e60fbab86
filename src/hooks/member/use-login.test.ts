import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { createHost, fire, mountHook } from '../../../tests/host'

/** A page in the given build, before anybody logs in. */
async function openPage(platform: string) {
  vi.stubEnv('UNI_PLATFORM', platform)
  const host = createHost({ page: 'pages/index/index' })
  const { useLogin } = await import('./use-login')
  const { result: login } = await mountHook(useLogin)
  const card = { open: vi.fn(), openPrivacy: vi.fn() }
  login.loginPop.value = card
  const { useTokenStore } = await import('@/store/modules/token')
  const route = () => host.pages.stack.at(-1)?.route
  const setToken = () => useTokenStore().setToken('token', 'refresh token')
  const { useUserStore } = await import('@/store/modules/user')
  function becomeMember() {
    setToken()
    useUserStore().updateUserInfo({ id: '10001', username: '', avatar: '', mobile: '', score: 0, uid: '' })
  }
  return { login, card, route, setToken, becomeMember }
}

it('opens the login page in the phone app', async () => {
  const { login, card, route } = await openPage('app')
  await login.handleLogin()
  await vi.waitFor(() => expect(route()).toBe('pages/subpackages/login/index'))
  expect(card.open).not.toHaveBeenCalled()
})

it('asks for consent first in the mini program', async () => {
  const { login, card } = await openPage('mp-weixin')
  await login.handleLogin()
  expect(card.openPrivacy).toHaveBeenCalledOnce()
})

it('completes a login without a member: by the binding page in the phone app, by the card in the mini program', async () => {
  const app = await openPage('app')
  app.setToken()
  await app.login.handleLogin()
  await vi.waitFor(() => expect(app.route()).toBe('pages/subpackages/login/bind-mobile/index'))

  vi.resetModules()
  const mini = await openPage('mp-weixin')
  mini.setToken()
  await mini.login.handleLogin()
  expect(mini.card.open).toHaveBeenCalledOnce()
})

it('goes on with what a guest wanted, once the page shows again with a member', async () => {
  const { login, route, becomeMember } = await openPage('app')
  const buy = vi.fn()
  await login.asMember(buy)
  await vi.waitFor(() => expect(route()).toBe('pages/subpackages/login/index'))
  await fire('hide')
  becomeMember()
  await nextTick()
  expect(buy).not.toHaveBeenCalled()
  await fire('show')
  expect(buy).toHaveBeenCalledOnce()
})

it('forgets what a guest gave up in the login card, when they log in for something else', async () => {
  const { login, becomeMember } = await openPage('mp-weixin')
  const buy = vi.fn()
  await login.asMember(buy)
  await login.handleLogin()
  becomeMember()
  await nextTick()
  expect(buy).not.toHaveBeenCalled()
})

it('goes on in the mini program after a look at the terms', async () => {
  const { login, becomeMember } = await openPage('mp-weixin')
  const buy = vi.fn()
  await login.asMember(buy)
  await fire('hide')
  await fire('show')
  becomeMember()
  await nextTick()
  expect(buy).toHaveBeenCalledOnce()
})

it('forgets in the mini program what a guest wanted who puts the card away', async () => {
  const { login, card, becomeMember } = await openPage('mp-weixin')
  const buy = vi.fn()
  await login.asMember(buy)
  card.openPrivacy.mock.lastCall?.[0]()
  becomeMember()
  await nextTick()
  expect(buy).not.toHaveBeenCalled()
})

it('forgets in the mini program what a guest wanted who logs in elsewhere with the card still open', async () => {
  const { login, becomeMember } = await openPage('mp-weixin')
  const buy = vi.fn()
  await login.asMember(buy)
  await uni.switchTab({ url: '/pages/user-center/index' })
  await fire('hide')
  becomeMember()
  await nextTick()
  await uni.switchTab({ url: '/pages/index/index' })
  await fire('show')
  expect(buy).not.toHaveBeenCalled()
})

it('forgets what a guest wanted who comes back without a login', async () => {
  const { login, becomeMember } = await openPage('app')
  const buy = vi.fn()
  await login.asMember(buy)
  await fire('hide')
  await fire('show')
  becomeMember()
  await nextTick()
  expect(buy).not.toHaveBeenCalled()
})
