import type { App } from './app'
import { expect, inject, vi } from 'vitest'
import { Business } from '../../services/data/goods'
import { journey, journeyExcept } from './journey'
import { order, payInApp, settleCart } from './ordering'

const SUCCESS_PAGE = 'pages/subpackages/order/pay/success'
const build = inject('build')

/** From the home tab to the order that the cart has settled. */
async function openOrder(app: App) {
  const [member] = app.services.chain.members.all
  member.orders.splice(0)
  member.cart = member.cart.filter(({ business }) => business === Business.Instant)
  await app.open()
  await app.logIn()
  await app.openTab('购物车')
  await app.text('上海青 300g').waitFor()
  await app.tap(/^结算 \(/)
  await app.seeToast('请选择收货地址')
  await app.tap(/软件园二期/)
  await app.seePage('pages/cart/index')
  await settleCart(app)
  return member
}

async function payOnWeb(app: App) {
  await app.page().frameLocator('iframe[src*="api/bank"]').getByText('确认支付').click()
  // WeChat hands on what a web page says only when the customer leaves it.
  if (build === 'mini-program') {
    await vi.waitFor(() => expect(app.services.chain.payments.paid()).toHaveLength(1), 10_000)
    await app.back()
  }
}

const WAYS = [
  { way: '支付宝', pay: payInApp, reasons: { 'mini-program': 'WeChat opens no other payment app' } },
  { way: '微信支付', pay: payInApp },
  {
    way: '云端收银台',
    pay: payOnWeb,
    reasons: { 'phone': 'The app shows no web page at the address of a journey\'s services', 'mini-program': 'Another mini program shows it' },
  },
  { way: '银行卡支付', pay: payOnWeb },
]

for (const { way, pay, reasons = {} } of WAYS) {
  journeyExcept(reasons)(`orders and pays: ${way}`, async ({ app }) => {
    const member = await openOrder(app)
    await app.text(way).scrollIntoViewIfNeeded()
    await app.tap(way)
    await order(app)
    await pay(app)
    await app.seePage(SUCCESS_PAGE)
    expect([member.orders.length, member.orders[0].paid, app.services.chain.payments.paid().length]).toEqual([1, expect.any(Number), 1])
  })
}

journey('orders, breaks off the payment, and pays later from the order', async ({ app }) => {
  app.expectErrors(/^支付失败/)
  const member = await openOrder(app)
  if (build !== 'preview')
    await app.choose('payment', '取消')
  await order(app)
  if (build === 'preview')
    await app.tap('取消付款')
  await app.seePage('pages/subpackages/order/pay/fail')
  await app.tap('查看订单')
  await app.seePage('pages/subpackages/order/order-detail')
  await app.tap('去支付')
  await app.seePage('pages/subpackages/order/checkout/index')
  if (build !== 'preview')
    await app.choose('payment', '成功')
  await app.tap(/(?:宝|信)支付 ¥29\.10$/)
  await payInApp(app)
  await app.seePage('pages/subpackages/order/order-detail')
  expect([member.orders.length, member.orders[0].paid, app.services.chain.payments.paid().length]).toEqual([1, expect.any(Number), 1])
})
