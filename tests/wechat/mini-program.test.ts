import { expect, it, vi } from 'vitest'
import { BUILT_IN_ORIGIN } from '../journeys/built-in-origin'
import { onPhone } from './on-phone'
import { allPages, packageSizes } from './package'

/** Of pages that need it. */
const QUERIES: Record<string, string> = {
  'pages/common/webview': `?url=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/site`)}`,
  'pages/products/detail/index': '?id=101011',
  'pages/products/detail/pdf-viewer': '?files=[]',
  'pages/rank/detail/index': '?rank_id=9002',
  'pages/subpackages/evaluation/strategy': `?imgUrl=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/files/xcx/rules/taste-test.png`)}`,
  'pages/subpackages/login/input-code/index': '?mobile=13800000001&type=1',
  'pages/self-authorize/index': '?scene=DECODE_MACHINE',
  'pages/subpackages/order/rider-position': `?data=${encodeURIComponent('{"order_id":"20260109"}')}`,
  'pages/subpackages/order/logistics': '?orderId=20260104',
  'pages/subpackages/order/store-onsumption/index': '?orderId=20260102&orderType=6',
  'pages/subpackages/electronic-receipt/index': '?orderId=20260102&orderType=6',
}

/** Nobody stays there without a settled cart. */
const CONFIRM_ORDER = 'pages/subpackages/order/confirm-order/index'

/** Of pages about one store, and about an order with a refund. */
const FOLDER_QUERIES: [folder: RegExp, query: string][] = [
  [/^pages\/subpackages\/change-store\//, '?storeId=1001'],
  [/^pages\/subpackages\/(?:order|after-sales-service)\//, '?orderId=20260201&orderType=1'],
]

const queryOf = (page: string) => QUERIES[page] ?? FOLDER_QUERIES.find(([folder]) => folder.test(page))?.[1] ?? ''

onPhone('opens every page', async ({ app, phone }) => {
  const [customer, , customerOfAll] = app.services.chain.members.all
  customer.orders = customerOfAll.orders
  for (const page of allPages().filter(page => page !== CONFIRM_ORDER)) {
    await phone.call('reLaunch', { url: `/${page}${queryOf(page)}` })
    await app.seePage(page)
    await vi.waitFor(async () => expect(await app.page().locator('text, img, iframe, map').count(), page).toBeGreaterThan(0), 5000)
    expect(app.problems(), page).toEqual([])
  }
})

it('keeps each package below WeChat\'s two megabytes', () => {
  for (const [name, size] of Object.entries(packageSizes()))
    expect(size, name || 'main package').toBeLessThan(2 * 1024 * 1024)
})
