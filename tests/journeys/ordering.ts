import type { App } from './app'
import { expect, inject, vi } from 'vitest'

const ORDER_PAGE = 'pages/subpackages/order/confirm-order/index'
const build = inject('build')

/** From the cart to the order that it has settled, which the app may have to find a store for first. */
export async function settleCart(app: App) {
  await vi.waitFor(async () => {
    // The last tap may already lead away from it.
    await app.text(/^结算 \(/).click({ timeout: 1000 }).catch(() => {})
    expect((await app.stack()).at(-1)).toBe(ORDER_PAGE)
  }, { timeout: 30_000, interval: 1000 })
  await app.text('去支付').waitFor()
}

/** From the home tab to the order of the member's cart, with an address chosen on the way. */
export async function openOrder(app: App) {
  await app.open()
  await app.logIn()
  await app.openTab('购物车')
  await settleFirst(app)
}

/** From the cart tab of a customer who has given no address yet. */
export async function settleFirst(app: App) {
  await app.text(/^结算 \(/).waitFor()
  await app.tap(/^结算 \(/)
  await app.seeToast('请选择收货地址')
  await app.tap(/软件园二期/)
  await app.seePage('pages/cart/index')
  await settleCart(app)
}

export async function order(app: App) {
  await app.tap('去支付')
  await allowMessages(app)
}

/** WeChat asks whether the chain may send messages about the order. */
export async function allowMessages(app: App) {
  if (build === 'mini-program')
    await app.tap('允许')
}

/**
 * Only the preview shows the payment app. Elsewhere it answers at once, and the chain hears of the money from its maker.
 * `givenUp`: how many payments were begun before, and left unpaid.
 */
export async function payInApp(app: App, { givenUp = 0 } = {}) {
  const { payments } = app.services.chain
  if (build === 'preview')
    return app.tap('确认付款')
  const findUnpaid = () => payments.all.filter(({ isPaid }) => !isPaid).at(givenUp)
  await vi.waitFor(() => expect(findUnpaid()).toBeDefined(), 10_000)
  payments.receive(findUnpaid()!)
}

/** In the services; the app hears of it when it asks again. */
export function passMinutes({ services: { chain: { clock } } }: App, minutes: number) {
  const { now } = clock
  clock.now = () => new Date(now().getTime() + minutes * 60_000)
}
