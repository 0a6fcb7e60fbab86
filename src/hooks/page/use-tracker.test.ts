import { beforeEach, expect, it, vi } from 'vitest'
import { createHost, installStores, openServices } from '../../../tests/host'

const services = await openServices()
beforeEach(() => void services.chain.trackedEvents.splice(0))

async function openApp() {
  const host = createHost({ services, page: 'pages/index/index' })
  await installStores()
  const { useTracker } = await import('./use-tracker')
  const { useTrackerStore } = await import('@/store/modules/tracker')
  const { useSourceStore } = await import('@/store/modules/source')
  const tracker = useTrackerStore()

  async function uploaded() {
    await tracker.forceUpload(true)
    return services.chain.trackedEvents
  }
  return { host, source: useSourceStore(), uploaded, ...useTracker() }
}

it('lets the caller replace a composed field or leave it out', async () => {
  const { source, trackEvent, uploaded } = await openApp()
  source.setSource({ module_name: '为你推荐', function_id: '7' })
  await trackEvent('tap', { type: 'other', route: undefined, function_id: undefined, extra: 1 })
  const [event] = await uploaded()
  expect(event).toMatchObject({ type: 'other', module_name: '为你推荐', function_name: '', extra: 1, page_title: '首页' })
  expect(event).not.toHaveProperty('route')
  expect(event).not.toHaveProperty('function_id')
})

it('writes what the source lacks as an empty text', async () => {
  const { source, trackEvent, uploaded } = await openApp()
  source.setSource({ module_name: null })
  await trackEvent('tap')
  expect(await uploaded()).toMatchObject([{ module_name: '', function_id: '', function_name: '' }])
})

it('keeps angle brackets away from the service', async () => {
  const { host, trackEvent, uploaded } = await openApp()
  host.device.info.model = 'One <b>'
  await trackEvent('tap')
  const [{ extra_json }] = await uploaded()
  expect(JSON.parse(String(extra_json)).system_info).toMatchObject({ model: 'One (b)', system: 'Android 13 1.0', version: '1.0.0' })
})

it('goes on without a device record until the host gives one', async () => {
  const { trackEvent, uploaded } = await openApp()
  const getDeviceInfo = vi.spyOn(uni, 'getDeviceInfo').mockImplementation(() => {
    throw new Error('no device')
  })
  await trackEvent('first')
  getDeviceInfo.mockRestore()
  await trackEvent('second')
  expect((await uploaded()).map(({ app_id }) => app_id)).toEqual(['unknown', 'android'])
})

it('counts the stay on a page from its view', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { trackPageView, trackPageLeave, uploaded } = await openApp()
  await trackPageLeave()
  await trackPageView()
  vi.setSystemTime(Date.now() + 61_900)
  await trackPageLeave()
  expect(await uploaded()).toMatchObject([{ type: '$MPPageShow' }, { type: '$MPPageLeave', stay_time: 61 }])
})
