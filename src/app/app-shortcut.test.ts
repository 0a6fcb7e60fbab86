import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

const HOME = { path: 'pages/index/index', query: {} }
const MEMBER_CODE = 'switchTab /pages/member-pay/index'

/** Starts the app as the phone does. `show` brings it to the front, and returns what was opened since the last call. */
async function startApp({ startedBy = '', options = HOME as object } = {}) {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  const host = createHost({ page: 'pages/index/index', storage: new Map([['simulator', { start: startedBy }]]) })
  Object.assign(host.device.enterOptions, options)
  const { followShortcut, installShortcutListener } = await import('./app-shortcut')
  const { simulator } = await import('@/platform/simulator')
  vi.useFakeTimers()

  async function show(shown = options) {
    followShortcut(shown)
    await vi.advanceTimersByTimeAsync(5000)
    return host.pages.opened.splice(0)
  }
  const front = new EventTarget()
  front.addEventListener('visibilitychange', () => followShortcut(options))
  vi.stubGlobal('document', front)
  installShortcutListener()
  return { host, errors, simulator, show }
}

it.each([
  ['the query', { path: 'pages/index/index', query: { src: 'app_shortcut' } }],
  ['the page', { path: '/pages/member-pay/index?a=1#b', query: {} }],
  ['the launcher', { path: '', query: { from: undefined }, launcher: 'shortcut' }],
])('knows the shortcut by %s and follows it once', async (_, options) => {
  const { show } = await startApp({ options })
  expect(await show()).toEqual([MEMBER_CODE])
  expect(await show()).toEqual([])
  expect(await show({})).toEqual([])
  expect(await show({ path: 'pages/index/index', query: { src: 'app_shortcut', at: 2 } })).toEqual([MEMBER_CODE])
})

it('follows each tap on the shortcut once, though the host goes on telling of the first', async () => {
  const { host, simulator, show } = await startApp({ startedBy: '快捷方式', options: { ...HOME, launcher: 'shortcut' } })
  expect(await show()).toEqual([MEMBER_CODE])
  expect(await show()).toEqual([])

  simulator.raise('shortcut')
  await vi.advanceTimersByTimeAsync(5000)
  expect(host.pages.opened).toEqual([MEMBER_CODE])
})

it.each([
  ['qorapp://pages/member-pay/index', 1],
  ['x://any?%73rc=app%5Fshortcut', 1],
  ['x://any?&=1&src=app_shortcut=2&bad=%', 1],
  ['x://any?src=other', 0],
  ['?', 0],
])('reads the address %s', async (address, times) => {
  const { host, simulator } = await startApp()
  simulator.raise('shortcut', address)
  await vi.advanceTimersByTimeAsync(5000)
  expect(host.pages.opened).toHaveLength(times)
})

it('goes by the host when the plugin fails', async () => {
  const { simulator, errors, show } = await startApp()
  simulator.set('app-shortcut', '出错')
  expect(await show()).toEqual([])
  expect(await show({ path: 'pages/member-pay/index' })).toEqual([MEMBER_CODE])
  expect(errors).toHaveBeenCalledWith('[app-shortcut] 读取原生启动参数失败', expect.any(Error))
})

it('follows an address once that the plugin does not clear', async () => {
  const { show } = await startApp()
  const { getAppShortcut } = await import('@/platform/app-shortcut')
  vi.spyOn(getAppShortcut(), 'getLaunchArguments').mockReturnValue('x://pages/member-pay/index')
  vi.spyOn(getAppShortcut(), 'clearLaunchArguments').mockImplementation(() => {
    throw new Error('busy')
  })
  expect([await show(), await show()]).toEqual([[MEMBER_CODE], []])
})
