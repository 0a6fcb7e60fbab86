import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

it.each([
  ['pages/shop/productsListIndex', {}, 'switchTab /pages/products/index'],
  ['pages/shop/productsListIndex', { cid: '5' }, 'redirectTo /pages/products/sub/index?cid=5'],
  ['pages/memberPay/index', { a: '1' }, 'switchTab /pages/member-pay/index'],
  ['pages/memberCard/memberCardIndex', {}, 'switchTab /pages/user-center/index'],
  ['/subpackages/order/orderDetail', { order_id: '12', order_type: '3' }, 'redirectTo /pages/subpackages/order/order-detail?order_id=12&order_type=3&orderId=12&orderType=3'],
  ['subpackages/order/orderDetail', { order_id: '12', orderId: '7' }, 'redirectTo /pages/subpackages/order/order-detail?order_id=12&orderId=7'],
  ['bobing/index', {}, 'redirectTo /pages/subpackages/game/webview/webview?'],
  ['pages/special_column/entry', { title: '%E7%A6%BE' }, 'redirectTo /pages/subpackages/special-topic/index?title=%E7%A6%BE'],
])('leads from %s %j to its new page', async (path, query, opened) => {
  const { pages } = createHost({ page: 'pages/index/index' })
  const { openReplacement } = await import('./page-not-found')
  await openReplacement({ path, query })
  expect(pages.opened).toEqual([opened])
})

it.each(['pages/gone/index', 'constructor'])('reports the unknown page "%s" and goes home', async (path) => {
  const report = await import('@/utils/report')
  const capture = vi.spyOn(report, 'captureWithTags')
  const { pages } = createHost({ page: 'pages/cart/index' })
  const { openReplacement } = await import('./page-not-found')
  await openReplacement({ path: `/${path}` })

  expect(capture).toHaveBeenCalledWith(new Error(`No mapping found for old page path: ${path}`), { old_path: path })
  expect(pages.opened).toEqual(['reLaunch /pages/index/index'])
})
