import { expect, it, vi } from 'vitest'
import { createHost, fire, installStores, mountHook } from '../../../tests/host'

vi.mock('@/platform/build', async original => ({ ...await original<object>(), isApp: false }))

const PAID = { detail: { data: [{ type: 'zhaospay', orderId: '1' }] } }

async function openBank(below: string) {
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
  vi.useFakeTimers()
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
