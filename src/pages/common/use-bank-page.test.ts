import { expect, it, vi } from 'vitest'
import { createHost, fire, installStores, mountHook } from '../../../tests/host'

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
  { name: 'who has paid', below: 'pages/cart/index', hasPaid: true, toasts: [] },
])('tells of an unpaid order: $name', async ({ below, hasPaid, toasts }) => {
  const { handlePostMessage, host } = await openBank(below)
  if (hasPaid)
    handlePostMessage({ detail: { data: [{ type: 'zhaospay', orderId: '1' }] } })
  await fire('unload')
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(toasts)
})
