import { expect, it, vi } from 'vitest'
import { createHost, fire, installStores, mountHook } from '../../../tests/host'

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
  const host = createHost({ page: below })
  vi.stubGlobal('window', { addEventListener() {}, removeEventListener() {} })
  await uni.navigateTo({ url: '/pages/common/zhaos-pay' })
  await installStores()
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

it('shows another member nothing of the payment', async () => {
  const { handlePostMessage, host } = await openBank('pages/cart/index')
  const { useTokenStore } = await import('@/store/modules/token')
  handlePostMessage(PAID)
  useTokenStore().token = 'another member\'s'
  await uni.reLaunch({ url: '/pages/cart/index' })
  await fire('unload')
  await vi.advanceTimersByTimeAsync(1000)
  expect([host.pages.stack.length, host.ui.toasts]).toEqual([1, []])
})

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
