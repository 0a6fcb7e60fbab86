import type { Fault, Services } from '../../../../../services/server'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { startServices } from '../../../../../services/server'
import { createHost, fire, letCallsEnd, mountHook } from '../../../../../tests/host'

const MOBILE = '13800000001'
const SEND = 'v1/applogin/smsverifycode'

let services: Services

beforeEach(async () => {
  services = await startServices()
  for (const level of ['error', 'log'] as const)
    vi.spyOn(console, level).mockReturnValue()
})
afterEach(() => services.stop())

async function openLogin(wechat = '已安装') {
  const host = createHost({ services, page: 'pages/cart/index' })
  await host.uni.navigateTo({ url: '/pages/subpackages/login/index' })
  const { simulator } = await import('@/platform/simulator')
  const { useLoginEntry } = await import('./use-login-entry')
  const screen = { askConsent: vi.fn(), showCaptcha: vi.fn(), showMobileError: vi.fn() }
  const { result: entry } = await mountHook(() => useLoginEntry(screen))
  simulator.set('wechat', wechat)
  const { useUserStore } = await import('@/store/modules/user')
  return { host, entry, screen, simulator, user: useUserStore(), top: () => host.pages.stack.at(-1)!.$page.fullPath }
}

it('asks for consent once and goes on with what was asked for last', async () => {
  const { entry, screen, user } = await openLogin()
  await entry.handleMethodClick('wechat')
  await entry.handleSendCode(MOBILE)
  expect(screen.askConsent).toHaveBeenCalledTimes(2)

  entry.accept()
  await vi.waitFor(() => expect(screen.showCaptcha).toHaveBeenCalledOnce())
  expect(entry.agree.value).toBe(true)
  expect(user.isLogin).toBe(false)
})

it('logs in by WeChat after the consent, not by the number given before', async () => {
  const { entry, screen, host } = await openLogin()
  await entry.handleSendCode(MOBILE)
  await entry.handleMethodClick('wechat')
  entry.accept()
  await vi.waitFor(() => expect(host.pages.stack).toHaveLength(1))
  expect(screen.showCaptcha).not.toHaveBeenCalled()
})

it('leads an account without a number to the binding page, however often it is tapped', async () => {
  const { entry, host, top } = await openLogin('新账号')
  entry.agree.value = true
  await Promise.all([entry.handleMethodClick('wechat'), entry.handleMethodClick('wechat')])
  await entry.handleMethodClick('wechat')
  expect(top()).toBe('/pages/subpackages/login/bind-mobile/index?type=new&mode=wechat')
  expect(host.pages.stack).toHaveLength(3)
})

it.each([
  ['已登录', 'pages/cart/index', undefined],
  ['新账号', 'pages/subpackages/login/bind-mobile/index', undefined],
  ['拒绝', 'pages/subpackages/login/index', 'Apple登录授权失败'],
  ['信息不全', 'pages/subpackages/login/index', '认证信息获取失败'],
  ['没有此服务', 'pages/subpackages/login/index', '当前系统不支持苹果登录'],
])('follows Apple\'s answer %s', async (answer, route, reason) => {
  const { entry, host, simulator } = await openLogin()
  simulator.set('apple', answer)
  entry.agree.value = true
  await entry.handleMethodClick('apple')
  await vi.waitFor(() => expect(host.pages.stack.at(-1)?.route).toBe(route))
  if (reason)
    expect(console.error).toHaveBeenCalledWith(expect.objectContaining({ message: reason }))
})

it('stays on the page while a logout is under way', async () => {
  const { entry, host, user } = await openLogin('新账号')
  entry.agree.value = true
  await entry.handleMethodClick('wechat')
  await host.uni.navigateBack()
  services.fail('user-centre', 'v1/auth/logout', { kind: 'slow', ms: 50 })
  const leaving = user.logout()
  await entry.handleMethodClick('wechat')
  await leaving
  expect(user.isLogin).toBe(false)
  expect(host.pages.stack).toHaveLength(2)
})

it('sends one code for a captcha that passes twice, and opens the code page', async () => {
  const { entry, top } = await openLogin()
  entry.agree.value = true
  await entry.handleSendCode(MOBILE)
  await Promise.all([entry.handleCaptchaSuccess(), entry.handleCaptchaSuccess()])
  expect(services.callsTo(SEND).map(({ body }) => body)).toEqual([{ mobile: MOBILE, type: 20 }])
  expect(top()).toBe(`/pages/subpackages/login/input-code/index?mobile=${MOBILE}`)
  await expect(entry.handleCaptchaSuccess()).rejects.toThrow('没有手机号')
})

it('closes when a login ended while the customer read the agreement', async () => {
  const { entry, host } = await openLogin()
  entry.agree.value = true
  const login = entry.handleMethodClick('wechat')
  await host.uni.navigateTo({ url: '/pages/common/webview' })
  await login
  expect(host.pages.stack).toHaveLength(3)
  await host.uni.navigateBack()
  await fire('show')
  await vi.waitFor(() => expect(host.pages.stack).toHaveLength(1))
})

it('opens no code page over the page that the user has gone back to', async () => {
  const { entry, host } = await openLogin()
  entry.agree.value = true
  await entry.handleSendCode(MOBILE)
  const sending = entry.handleCaptchaSuccess()
  await host.uni.navigateBack()
  await sending
  await letCallsEnd()
  expect(host.pages.stack.map(({ route }) => route)).toEqual(['pages/cart/index'])
})

it.each<[string, Fault, string]>([
  ['the service\'s reason', { kind: 'refusal', errno: '1', errmsg: '发送过于频繁' }, '发送过于频繁'],
  ['a reason of its own for a refusal without one', { kind: 'refusal', errno: '1', errmsg: '' }, '发送验证码失败，请稍后重试'],
  ['a reason of its own for a lost connection', { kind: 'cut' }, '发送验证码失败，请稍后重试'],
])('shows %s when no code is sent', async (_, fault, text) => {
  const { entry, screen } = await openLogin()
  entry.agree.value = true
  services.fail('user-centre', SEND, fault, 1)
  await entry.handleSendCode(MOBILE)
  await entry.handleCaptchaSuccess()
  expect(screen.showMobileError).toHaveBeenCalledWith(text)
  expect(entry.sending.value).toBe(false)
})

it('asks for no captcha without a network or through a proxy', async () => {
  const { entry, screen, host, simulator } = await openLogin()
  entry.agree.value = true
  host.device.networkType = 'none'
  await entry.handleSendCode(MOBILE)
  host.device.networkType = 'wifi'
  simulator.set('traffic', '经过代理')
  await entry.handleSendCode(MOBILE)
  expect(screen.showCaptcha).not.toHaveBeenCalled()
  expect(host.ui.toasts[0].title).toMatch('网络连接失败')
})
