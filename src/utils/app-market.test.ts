import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

async function openApp(info = {}) {
  vi.stubEnv('VITE_APP_STORE_ID', '42')
  vi.stubEnv('VITE_ANDROID_PACKAGE', 'a.b')
  const host = createHost()
  Object.assign(host.device.info, info)
  const { simulator } = await import('@/platform/simulator')
  const { openAppMarket } = await import('./app-market')
  vi.useFakeTimers()
  const tap = async () => {
    openAppMarket()
    await vi.advanceTimersByTimeAsync(0)
    return host.ui.toasts.map(({ title }) => title)
  }
  return { simulator, tap }
}

it.each([
  ['ios', 'apple', 'itms-apps://itunes.apple.com/cn/app/id42'],
  ['android', 'samsung', 'samsungapps://ProductDetail/a.b'],
  ['android', 'HUAWEI', 'huawei'],
  ['android', 'vivo', 'vivomarket://details?id=a.b'],
  ['android', 'Xiaomi', 'market://details?id=a.b'],
  ['android', 'acme', 'market://details?id=a.b'],
])('opens the market of %s %s', async (platform, deviceBrand, market) => {
  const { tap } = await openApp({ platform, deviceBrand })
  expect(await tap()).toEqual([market])
})

it('opens no market of a phone that is neither', async () => {
  const { tap } = await openApp({ platform: 'harmonyos', deviceBrand: 'acme' })
  expect(await tap()).toEqual([])
})

it('opens it once for a double tap', async () => {
  const { tap } = await openApp()
  await tap()
  await vi.advanceTimersByTimeAsync(999)
  expect(await tap()).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(await tap()).toHaveLength(2)
})

it.each(['ios', 'android'])('says so when it does not open on %s', async (platform) => {
  const { simulator, tap } = await openApp({ platform })
  simulator.set('app-market', '打不开')
  expect(await tap()).toEqual(['打开应用市场失败'])
})
