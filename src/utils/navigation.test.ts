import type { NavTarget } from './navigation'
import process from 'node:process'
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { createHost, installStores } from '../../tests/host'

const DETAIL = '/pages/products/detail/index'

// What is neither a page nor a tab ends as an unhandled rejection, which the app reports.
const ownHandlers = process.listeners('unhandledRejection')
beforeAll(() => void process.removeAllListeners('unhandledRejection').on('unhandledRejection', () => {}))
afterEach(() => vi.unstubAllEnvs())
afterAll(() => {
  process.removeAllListeners('unhandledRejection')
  ownHandlers.forEach(handler => process.on('unhandledRejection', handler))
})

async function start(platform = 'h5') {
  vi.stubEnv('UNI_PLATFORM', platform)
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  const host = createHost({ page: 'pages/cart/index' })
  await installStores()
  return { host, errors, ...await import('./navigation') }
}

async function follow(target: NavTarget, platform?: string) {
  const { host, errors, navigate } = await start(platform)
  await navigate(target)
  await new Promise(resolve => setTimeout(resolve))
  return { opened: host.pages.opened, errors }
}

it.each<[string, NavTarget, string]>([
  ['a page', { path: `${DETAIL}?goods_id=9` }, `navigateTo ${DETAIL}?goods_id=9`],
  ['a tab page', { path: '/pages/index/index?from=ad' }, 'switchTab /pages/index/index'],
  ['a web address', { pathUrl: 'https://a.test/x?y=1#z', path: DETAIL }, 'navigateTo /pages/common/webview?url=https%3A%2F%2Fa.test%2Fx%3Fy%3D1%23z'],
  ['a page beside another mini program', { appId: 'wx1', pathUrl: 'https://a.test', path: DETAIL }, `navigateTo ${DETAIL}`],
  ['an encoded page', { path: `?url=${encodeURIComponent(`${DETAIL}?goods_id=1`)}` }, `navigateTo ${DETAIL}?goods_id=1`],
  ['a deep link to a page', { path: `qzk://x/url?url=${DETAIL}?id=1` }, `navigateTo ${DETAIL}?id=1`],
  ['a deep link to no page', { path: 'qzk://x/url?foo=1' }, 'switchTab /pages/index/index'],
  ['a deep link to the store', { path: 'qzk://x/store?id=1' }, 'switchTab /pages/products/index'],
  ['a deep link to a category', { path: 'qzk://x/store_category?cid=5' }, 'navigateTo /pages/products/sub/index?cid=5'],
  ['a deep link to goods', { path: 'qzk://x/store_goods?goods_id=9&from=/url?' }, `navigateTo ${DETAIL}?goods_id=9&from=/url?`],
])('opens %s', async (_, target, expected) => {
  expect((await follow(target)).opened).toEqual([expected])
})

it.each<[string, NavTarget, string?]>([
  ['an unencrypted web address', { pathUrl: 'http://a.test' }],
  ['an empty target', { path: '' }],
  ['an empty encoded page', { path: '?url=' }, 'url为空'],
  ['broken escapes', { path: '?url=%E7%A6' }, 'URI malformed'],
  ['an unknown deep link', { path: 'qzk://x/other' }, '未适配qzk://x/other'],
  ['a bare scheme', { path: 'qzk://' }, '未适配qzk://'],
  ['a script', { path: 'javascript:alert(1)' }],
  ['a foreign host', { path: 'https://evil.test/pages/index/index' }],
  ['text without a scheme', { path: '百分之50% off' }],
  ['an unknown page', { path: '/pages/gone/index' }],
  ['100 kB', { path: `qzk://${'x/'.repeat(50000)}` }],
])('opens nothing for %s', async (_, target, message) => {
  const { opened, errors } = await follow(target)
  expect(opened).toEqual([])
  if (message)
    expect(errors).toHaveBeenCalledWith('跳转失败:', expect.objectContaining({ message }))
})

it('lets one tap through in 300 ms and records it', async () => {
  const { host, navigate } = await start()
  const { useTrackerStore } = await import('@/store/modules/tracker')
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

it('replaces the page on top once ten are open', async () => {
  const { host, openPage } = await start()
  for (let opened = 1; opened < 10; opened++)
    await openPage(DETAIL)
  expect(host.pages.stack).toHaveLength(10)
  await openPage('/pages/search/index')
  expect(host.pages.stack).toHaveLength(10)
  expect(host.pages.stack.at(-1)?.route).toBe('pages/search/index')
})

describe('in the mini program', () => {
  it('opens another mini program', async () => {
    const { navigate } = await start('mp-weixin')
    const navigateToMiniProgram = vi.fn().mockRejectedValue({ errMsg: 'cancel' })
    Object.assign(uni, { navigateToMiniProgram })
    await navigate({ appId: 'wx1', pathUrl: 'pages/a', path: DETAIL })
    expect(navigateToMiniProgram).toHaveBeenCalledWith({ appId: 'wx1', path: 'pages/a', envVersion: 'trial' })
  })

  it.each<[NavTarget, boolean, boolean]>([
    [{ appId: 'wx1', pathUrl: 'https://a.test', path: DETAIL }, false, true],
    [{ pathUrl: 'https://a.test' }, true, true],
    [{ pathUrl: 'http://a.test' }, false, false],
    [{ path: DETAIL }, true, true],
    [{}, false, false],
  ])('%j can be opened: phone app %s, mini program %s', async (target, inApp, inMiniProgram) => {
    expect((await start()).isNavigable(target)).toBe(inApp)
    vi.resetModules()
    expect((await start('mp-weixin')).isNavigable(target)).toBe(inMiniProgram)
  })
})
