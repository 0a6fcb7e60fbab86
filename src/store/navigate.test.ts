import { expect, it, vi } from 'vitest'
import { createHost, installStores } from '../../tests/host'

const DETAIL = '/pages/products/detail/index'

it('lets one tap through in 300 ms and records it', async () => {
  const host = createHost({ page: 'pages/cart/index' })
  await installStores()
  const { navigate } = await import('./navigate')
  const { useTrackerStore } = await import('./modules/tracker')
  const record = vi.spyOn(useTrackerStore(), 'addTrackToQueue')
  vi.useFakeTimers()

  const tap = (path: string) => navigate({ path }, { trackName: 'mp_zava_home_function_clk', module_name: '菜单' })
  tap(DETAIL)
  await vi.advanceTimersByTimeAsync(299)
  tap('/pages/search/index')
  await vi.advanceTimersByTimeAsync(1)
  tap('/pages/guide/index')
  await vi.advanceTimersByTimeAsync(0)

  expect(host.pages.opened).toEqual([`navigateTo ${DETAIL}`, 'navigateTo /pages/guide/index'])
  expect(record).toHaveBeenCalledTimes(2)
  expect(record.mock.calls[0][0]).toMatchObject({ type: 'mp_zava_home_function_clk', module_name: '菜单', function_id: undefined })
})

it.each([
  ['/pages/cart/index?from=coupon', 'switchTab', '/pages/cart/index'],
  ['/pages/index/index', 'switchTab', '/pages/index/index'],
  ['', 'switchTab', '/pages/products/index'],
  [undefined, 'switchTab', '/pages/products/index'],
  ['/pages/products/detail/index?id=1', 'navigateTo', '/pages/products/detail/index?id=1'],
] as const)('spends a coupon of "%s"', async (app_pathurl, how, url) => {
  createHost()
  await installStores()
  const { spendCoupon } = await import('./navigate')
  const open = vi.spyOn(uni, how)
  spendCoupon({ app_pathurl })
  expect(open.mock.calls.map(([options]) => options.url)).toEqual([url])
})
