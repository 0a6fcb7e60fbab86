import type { App } from './app'
import { expect, vi } from 'vitest'
import { journeyExcept } from './journey'

const MEMBER = '13800000001'
/** The page of a store's self-checkout machine: it needs a login, so a guest gets the login page on top. */
const MACHINE_PAGE = 'pages/self-authorize/index?scene=DECODE_MACHINE'

const journey = journeyExcept({ 'mini-program': 'WeChat logs its user in by itself' })

async function openLogin(app: App) {
  await app.open(MACHINE_PAGE)
  await app.text('其他登录方式').waitFor()
}

async function enterMobile(app: App, mobile: string) {
  await app.page().locator('input[type=tel]').filter({ visible: true }).fill(mobile)
  await app.tap('获取验证码')
}

/** Types a code on the keyboard. The field has to get the focus by itself, and to be empty, also after a wrong code. */
async function enterCode(app: App, code = '') {
  const field = app.page().locator('input[type=number]:focus')
  await vi.waitFor(async () => expect(await field.inputValue()).toBe(''), 15_000)
  await app.screen.keyboard.type(code)
}

journey('logs in by SMS code and stays logged in', async ({ app }) => {
  const { sms, machines } = app.services.chain
  await openLogin(app)
  await app.screenshot('login')
  await enterMobile(app, MEMBER)
  await app.tap('同意')
  await app.tap('点击完成验证')
  await enterCode(app, '12')
  await app.screenshot('input-code')
  await app.screen.keyboard.press('Backspace')
  await app.screen.keyboard.press('Backspace')
  await enterCode(app, sms.codeFor(MEMBER))
  await app.text('是否授权登录禾岚会展店').waitFor()
  await app.screenshot('self-authorize')

  await app.open(MACHINE_PAGE)
  await app.text('SC-1001-01自助收银机').waitFor()
  await app.tap('授权')
  await app.text('禾岚码').first().waitFor()
  expect(machines.tickets.get('ticket-1001')).toBe(10001)
})

journey('lets a guest go, and goes on with what they wanted once they log in', async ({ app }) => {
  await openLogin(app)
  await app.back()
  await app.text('是否授权登录禾岚会展店').waitFor()
  await app.tap('授权')
  await app.text('其他登录方式').waitFor()
  await app.text('我已阅读并同意').tap()
  await app.tap('微信登录')
  await app.text('禾岚码').first().waitFor()
  expect(app.services.chain.machines.tickets.get('ticket-1001')).toBeTruthy()
})

journey('tells a wrong code and takes the right one', async ({ app }) => {
  app.expectErrors(/验证码错误或已过期/)
  await openLogin(app)
  // `tap`, not `click`: only a finger may be taken for a tap on the link beside the text, which must not happen.
  await app.text('我已阅读并同意').tap()
  await enterMobile(app, MEMBER)
  await app.tap('点击完成验证')
  await enterCode(app, '000000')
  await app.text('验证码不正确').waitFor()
  await enterCode(app, app.services.chain.sms.codeFor(MEMBER))
  await app.text('是否授权登录禾岚会展店').waitFor()
})

journey('binds a number to a new WeChat account', async ({ app }) => {
  const { members, sms } = app.services.chain
  const mobile = '13900000009'
  await openLogin(app)
  await app.choose('wechat', '新账号')
  await app.tap('微信登录')
  await app.tap('同意')
  await app.text('绑定手机号码').waitFor()
  await app.screenshot('bind-mobile')

  // Leaving without a number ends the login.
  await app.back()
  await vi.waitFor(() => expect(app.services.callsTo('v1/auth/logout')).toHaveLength(1))
  await app.tap('微信登录')
  await app.text('绑定手机号码').waitFor()

  await enterMobile(app, mobile)
  await app.text('请输入验证码').waitFor()
  await enterCode(app, sms.codeFor(mobile, 3))
  await app.text('是否授权登录禾岚会展店').waitFor()
  expect(members.accounts.get('wechat:wechat-guest')).toBe(members.byMobile(mobile))
})

journey('offers Apple\'s login on an iPhone', async ({ app }) => {
  await app.open()
  await app.choose('phone', 'iPhone')
  await openLogin(app)
  await app.screenshot('login-iphone')
  await app.tap('Apple登录')
  await app.tap('同意')
  await app.text('是否授权登录禾岚会展店').waitFor()
})

journey('names each reason why a login fails', async ({ app }) => {
  app.expectErrors(/./)
  await openLogin(app)
  for (const [answer, text] of [['没有SIM卡', '检查SIM卡后重试'], ['移动网络未开启', '开启移动网络后重试'], ['超时', '请求超时']]) {
    await app.choose('carrier', answer)
    await app.tap('一键登录')
    await app.seeToast(text)
  }

  await enterMobile(app, MEMBER)
  await app.choose('captcha', '失败')
  await app.tap('同意')
  await app.tap('点击完成验证')
  await app.seeToast('验证失败')

  await app.choose('captcha', '通过')
  app.services.fail('user-centre', 'v1/applogin/smsverifycode', { kind: 'refusal', errno: '1', errmsg: '发送过于频繁' }, 1)
  await app.tap('获取验证码')
  await app.tap('点击完成验证')
  await app.text('发送过于频繁').waitFor()

  await app.choose('traffic', '经过代理')
  await app.tap('获取验证码')
  await app.seeToast('网络连接失败')
})
