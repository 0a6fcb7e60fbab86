import type { PlacedOrder } from './use-order-payment'
import type { Numeric } from '@/utils/numeric'
import { beforeEach, expect, it, vi } from 'vitest'
import { newOrder, secondsOf } from '../../../services/data/orders'
import { createHost, installStores, letCallsEnd, logIn, mountHook, openServices, passTime } from '../../../tests/host'

const services = await openServices()
const { chain } = services
const [other, member] = chain.members.all
beforeEach(() => {
  chain.payments.all.length = 0
})

let paymentApp: Record<string, () => void> | undefined
vi.mock('@/platform/preview/screen', () => ({
  showScreen(_: string, taps: Record<string, () => void>) {
    paymentApp = taps
    return () => paymentApp = undefined
  },
}))

const CHECKOUT = 'pages/subpackages/order/confirm-order/index'
const SUCCESS = 'pages/subpackages/order/pay/success'

/** A page that places an order and pays it with one button. */
async function openPage(amount: Numeric = 42.9) {
  const host = createHost({ services, page: 'pages/cart/index' })
  vi.stubGlobal('document', { dispatchEvent: () => host.events.$emit('app show') })
  await uni.navigateTo({ url: `/${CHECKOUT}` })
  await installStores()
  let customer = member
  async function enter(who = member) {
    customer = who
    await logIn(services, who)
  }
  await enter()

  const placeOrder = vi.fn(async (): Promise<PlacedOrder> => {
    const order = newOrder({ created: secondsOf(chain.clock.now()), storeId: '1001', amount: 4290 })
    customer.orders.push(order)
    return { orderId: order.order_id, orderType: 4, amount }
  })
  const { useOrderPayment } = await import('./use-order-payment')
  const { result: checkout } = await mountHook(() => useOrderPayment(placeOrder, { orderType: 4, storeId: '1001' }))
  await vi.waitFor(() => expect(checkout.paymentList.value).not.toEqual([]))
  vi.useFakeTimers()
  return {
    ...checkout,
    placeOrder,
    enter,
    route: () => host.pages.stack.at(-1)?.route,
    choose: (currency: string) => checkout.choose({ currency }),
    async tap(inPaymentApp: 'pay' | 'leave' = 'pay') {
      checkout.payNow()
      checkout.payNow()
      await letCallsEnd()
      paymentApp?.[inPaymentApp]()
      await passTime(2000)
      await passTime(1000)
    },
  }
}

type Page = Awaited<ReturnType<typeof openPage>>

async function saysNothing() {
  const { simulator } = await import('@/platform/simulator')
  simulator.set('payment', '无回调')
}

it.each<[string, { amount?: Numeric, go: (page: Page) => unknown, ends: [page: string, placed: number, payments: number] }]>([
  ['two quick taps', { go: page => page.tap(), ends: [SUCCESS, 1, 1] }],
  ['a first payment that came to nothing', {
    async go(page) {
      await saysNothing()
      await page.tap('leave')
      expect([page.route(), page.isBusy.value]).toEqual([CHECKOUT, false])
      page.choose('63')
      await page.tap()
    },
    ends: [SUCCESS, 1, 1],
  }],
  ['a refusal', {
    async go(page) {
      page.placeOrder.mockRejectedValueOnce(new Error('refused'))
      await page.tap()
      expect(page.isBusy.value).toBe(false)
      await page.tap()
    },
    ends: [SUCCESS, 2, 1],
  }],
  ['points that pay it all', { amount: 0, go: page => page.tap(), ends: [SUCCESS, 1, 0] }],
  ['an amount that the services left out', { amount: '', go: page => page.tap(), ends: [SUCCESS, 1, 1] }],
  ['the bank\'s page', {
    async go(page) {
      page.choose('66')
      await page.tap()
    },
    ends: ['pages/common/zhaos-pay', 1, 0],
  }],
  ['another member, who pays no order but their own', {
    async go(page) {
      await saysNothing()
      await page.tap('leave')
      await page.enter(other)
      await page.tap('leave')
    },
    ends: [CHECKOUT, 2, 0],
  }],
])('orders once and pays that order: %s', async (_, { amount, go, ends }) => {
  const page = await openPage(amount)
  await go(page)
  expect([page.route(), page.placeOrder.mock.calls.length, chain.payments.paid().length]).toEqual(ends)
})
