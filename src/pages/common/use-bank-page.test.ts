import { expect, it, vi } from 'vitest'
import { createHost, fire, installStores, logIn, mountHook, openServices } from '../../../tests/host'

const services = await openServices()
const [payer, next] = services.chain.members.all

const build = vi.hoisted(() => ({ isApp: false }))
vi.mock('@/platform/build', async original => ({
  ...await original<object>(),
  get isApp() {
    return build.isApp
  },
}))

const PAID = { detail: { data: [{ type: 'zhaospay', orderId: '1' }] } }

async function openBank(below: string, isApp = false) {
  build.isApp = isApp
  vi.useFakeTimers()
  const host = createHost({ services, page: below })
  vi.stubGlobal('window', { addEventListener() {}, removeEventListener() {} })
  await uni.navigateTo({ url: '/pages/common/zhaos-pay' })
  await installStores()
  await logIn(services, payer)
  const { bankPageOf } = await import('@/store/payment/bank-page')
  const { useBankPage } = await import('./use-bank-page')
  const { result } = await mountHook(useBankPage)
  await fire('load', { url: decodeURIComponent(bankPageOf('1', 1).split('url=')[1]) })
  return { ...result, host }
}

it.each([
  { name: 'who has just ordered, and leaves without paying', below: 'pages/cart/index', toasts: ['订单已创建'] },
  { name: 'who came from the order, which tells it', below: 'pages/subpackages/order/order-detail', toasts: [] },
  { name: 'who has paid, of which WeChat tells before the page has gone', below: 'pages/cart/index', paid: 'before', toasts: [] },
  { name: 'who has paid, of which WeChat tells after the page has gone', below: 'pages/cart/index', paid: 'after', toasts: [] },
])('tells of an unpaid order: $name', async ({ below, paid, toasts }) => {
  const { handlePostMessage, host } = await openBank(below)
  if (paid === 'before')
    handlePostMessage(PAID)
  await uni.navigateBack()
  await fire('unload')
  if (paid === 'after')
    handlePostMessage(PAID)
  await vi.advanceTimersByTimeAsync(1000)
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(toasts)
  expect(host.pages.opened.filter(page => page.includes('/pay/success'))).toHaveLength(paid ? 1 : 0)
})

it.each([
  { name: 'nothing to another member', changeLogin: () => logIn(services, next), pages: ['pages/cart/index'] },
  { name: 'the success to the payer, whose login has ended', changeLogin: endLogin, pages: ['pages/cart/index', 'pages/subpackages/order/pay/success'] },
])('shows $name', async ({ changeLogin, pages }) => {
  const { handlePostMessage, host } = await openBank('pages/cart/index')
  handlePostMessage(PAID)
  await changeLogin()
  await uni.reLaunch({ url: '/pages/cart/index' })
  await fire('unload')
  await vi.advanceTimersByTimeAsync(1000)
  expect([host.pages.stack.map(({ route }) => route), host.ui.toasts]).toEqual([pages, []])
})

async function endLogin() {
  const { useTokenStore } = await import('@/store/modules/token')
  useTokenStore().clearToken()
}

it('leaves a page alone that was opened above it', async () => {
  const { handlePostMessage, host } = await openBank('pages/cart/index', true)
  await uni.navigateTo({ url: '/pages/search/index' })
  await fire('hide')
  handlePostMessage(PAID)
  await vi.advanceTimersByTimeAsync(0)
  expect(host.pages.stack.at(-1)?.route).toBe('pages/search/index')

  await uni.navigateBack()
  await fire('show')
  await vi.advanceTimersByTimeAsync(0)
  expect(host.pages.stack.map(({ route }) => route)).toEqual(['pages/cart/index', 'pages/subpackages/order/pay/success'])
})
