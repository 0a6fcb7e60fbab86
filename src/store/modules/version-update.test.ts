import { afterEach, expect, it, vi } from 'vitest'
import { startServices } from '../../../services/server'
import { createHost, installStores, letCallsEnd } from '../../../tests/host'

const UPDATE_PAGE = 'pages/update-version/index'
const DAY = 86_400_000

const services = await startServices()
const shipped = { ...services.chain.appVersion }
afterEach(() => {
  services.heal()
  Object.assign(services.chain.appVersion, shipped)
})

/** Opens version 105 of the app. `newest` is what the services report as the newest version. */
async function openApp(newest: object, storage?: Map<string, unknown>) {
  vi.resetModules()
  Object.assign(services.chain.appVersion, newest)
  const host = createHost({ services, storage, page: 'pages/cart/index' })
  host.device.app.appVersionCode = '105'
  await installStores()
  const { useVersionUpdateStore } = await import('./version-update')
  const { installUpdateGuard } = await import('@/app/update-guard')
  installUpdateGuard()
  return { host, version: useVersionUpdateStore() }
}

it.each([
  ['newer', { version_code: 106 }, true, false],
  ['newer, as text', { version_code: '1000' }, true, false],
  ['the same', { version_code: 105 }, false, false],
  ['no number', { version_code: 'new' }, false, false],
  ['forced', { version_code: 110, force_update_code: 110 }, true, true],
  ['forced for older ones only', { version_code: 110, force_update_code: '105' }, true, false],
  ['forced for nobody', { version_code: 110, force_update_code: '' }, true, false],
])('judges a version that is %s', async (_, newest, isNew, isForced) => {
  const { host, version } = await openApp(newest)
  await version.checkUpdate()
  await letCallsEnd()
  expect([version.hasNewVersion, version.shouldShowUpdatePop]).toEqual([isNew, isNew])
  expect(host.pages.stack.map(({ route }) => route)).toEqual([isForced ? UPDATE_PAGE : 'pages/cart/index'])
})

it.each([
  [3, 3],
  ['2', 2],
  [0, 1],
  [-1, 1],
  [undefined, 1],
  ['soon', 1],
])('keeps a reminder closed for %s days away for %s', async (days, pausedDays) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { host, version } = await openApp({ version_code: 106 })
  await version.checkUpdate()
  await version.cancelUpdate(days)
  expect([version.isCancelUpdate, version.shouldShowUpdatePop]).toEqual([true, true])

  const isShownAfter = async (ms: number) => {
    vi.setSystemTime(Date.now() + ms)
    const restarted = await openApp({}, host.storage)
    await restarted.version.checkUpdate()
    return restarted.version.shouldShowUpdatePop
  }
  expect(await isShownAfter(pausedDays * DAY)).toBe(false)
  expect(await isShownAfter(1)).toBe(true)
})

it('keeps the last answer when the service fails', async () => {
  const { version } = await openApp({ version_code: 106 })
  await version.checkUpdate()
  services.fail('user-centre', 'api/version/version', { kind: 'status', status: 500 })
  expect(await version.checkUpdate()).toBe(false)
  expect(version.hasNewVersion).toBe(true)
})

it('lets nobody past a forced update, whatever is paused', async () => {
  const { host, version } = await openApp({ version_code: 110, force_update_code: 110 })
  await version.cancelUpdate(7)
  // The update page doesn't open, as if another page were just opening.
  vi.spyOn(uni, 'reLaunch').mockImplementationOnce(() => {})
  await version.checkUpdate()
  expect(host.pages.stack[0].route).toBe('pages/cart/index')

  const open = { url: '/pages/search/index' }
  const home = { url: '/pages/index/index' }
  const ways = [() => uni.navigateTo(open), () => uni.redirectTo(open), () => uni.switchTab(home), () => uni.reLaunch(home)]
  for (const way of ways) {
    way()
    await letCallsEnd()
    expect(host.pages.stack.map(({ route }) => route)).toEqual([UPDATE_PAGE])
  }
  await uni.navigateBack()
  expect(host.pages.opened).toEqual([`reLaunch /${UPDATE_PAGE}`, 'navigateBack 0'])
})

it('opens the update page after a page that was on its way when the answer came', async () => {
  const { host, version } = await openApp({ version_code: 110, force_update_code: 110 })
  uni.addInterceptor('navigateTo', { invoke: () => void (version.versionData = services.chain.appVersion) })
  await uni.navigateTo({ url: '/pages/search/index' })
  await letCallsEnd()
  expect(host.pages.opened).toEqual(['navigateTo /pages/search/index', `reLaunch /${UPDATE_PAGE}`])
})

it('leaves the mini program to WeChat, which updates it', async () => {
  vi.stubEnv('UNI_PLATFORM', 'mp-weixin')
  const { host, version } = await openApp({ version_code: 110, force_update_code: 110 })
  await version.checkUpdate()
  expect([version.hasNewVersion, host.pages.opened]).toEqual([false, []])
})
