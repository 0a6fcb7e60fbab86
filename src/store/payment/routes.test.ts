import type { PaidOrder } from './routes'
import { expect, it, vi } from 'vitest'
import { createHost } from '../../../tests/host'

const ORDER = 'pages/subpackages/order'
const LIST = `${ORDER}/order-list`
const DETAIL = `${ORDER}/order-detail`
const CASHIER = `${ORDER}/checkout/index`
const CONFIRM = `${ORDER}/confirm-order/index`
const SUCCESS = `${ORDER}/pay/success`
const FAIL = `${ORDER}/pay/fail`
const CARDS = 'pages/subpackages/electronic-card'
const CART = 'pages/cart/index'

async function openPages([first, ...others]: string[]) {
  const host = createHost({ page: first })
  for (const page of others)
    await uni.navigateTo({ url: `/${page}` })
  return { host, routes: () => host.pages.stack.map(({ route }) => route) }
}

it.each<[before: string[], order: Partial<PaidOrder>, after: string[], news?: string]>([
  [[CART, CONFIRM], {}, [CART, SUCCESS]],
  [[CART, LIST, CASHIER], {}, [CART, LIST], LIST],
  [[CART, DETAIL, CASHIER], {}, [CART, DETAIL], DETAIL],
  [[CART, FAIL, CASHIER], {}, [CART, FAIL, SUCCESS], FAIL],
  [[CART, LIST, DETAIL, CASHIER], { isSplit: true }, [CART, LIST], 'order-list'],
  [[CART, LIST, DETAIL, CASHIER], {}, [CART, LIST, DETAIL], DETAIL],
  [[CART, `${CARDS}/checkout`], { payFlow: 'electronic' }, [CART, `${CARDS}/pay-success`], CART],
  [[CASHIER], {}, [SUCCESS]],
  [[CART], {}, [CART, SUCCESS]],
])('leads from %j with %j to %j once it is paid', async (before, order, after, news) => {
  const { host, routes } = await openPages(before)
  const { goPaySuccess } = await import('./routes')
  const hear = vi.fn()
  host.uni.$on('checkoutPaySuccess', hear)
  await goPaySuccess({ orderId: '7', orderType: 1, ...order })
  expect(routes()).toEqual(after)
  expect(hear.mock.calls).toEqual(news ? [[{ orderId: '7', fromPage: news }]] : [])
})

it.each([
  [[CART, CONFIRM], [CART, FAIL]],
  [[CONFIRM], [CONFIRM, FAIL]],
  [[CART, LIST], [CART, LIST]],
  [[CART, DETAIL], [CART, DETAIL]],
])('leads from %j to %j when it is not paid', async (before, after) => {
  const { routes } = await openPages(before)
  const { goPayFail } = await import('./routes')
  await goPayFail({ orderId: '7', orderType: 1 })
  expect(routes()).toEqual(after)
})

it.each([
  [[CART, LIST, SUCCESS], 'hour', [CART, LIST]],
  [[CART, LIST, DETAIL, SUCCESS], 'hour', [CART, LIST]],
  [[CART, SUCCESS], 'book', [CART, `${LIST}?orderType=2`]],
  [[CART, SUCCESS], undefined, [CART, `${LIST}?orderType=8`]],
  [[CART], 'hour', [CART, `${LIST}?orderType=1`]],
])('shows the list from %j at %j: %j', async (before, tab, after) => {
  const { host } = await openPages(before)
  const { showOrderList } = await import('./routes')
  await showOrderList(tab)
  expect(host.pages.stack.map(({ $page }) => $page.fullPath.slice(1))).toEqual(after)
})
