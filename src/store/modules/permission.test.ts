import { expect, it, vi } from 'vitest'
import { createHost, installStores } from '../../../tests/host'

async function openApp(storage?: Map<string, unknown>) {
  vi.resetModules()
  const host = createHost({ storage })
  await installStores()
  const { usePermissionStore } = await import('./permission')
  const { simulator } = await import('@/platform/simulator')
  return { host, simulator, permissions: usePermissionStore() }
}

it.each([
  ['2026-03-01T23:59:00', '2026-03-02T00:00:00'],
  ['2026-03-01T00:01:00', '2026-03-02T00:00:00'],
  ['2026-12-31T12:00:00', '2027-01-01T00:00:00'],
])('a tip closed at %s stays away until %s', async (closedAt, nextShow) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(closedAt) })
  const { host, simulator, permissions } = await openApp()
  simulator.set('permission-notification', '拒绝')
  await permissions.updateNotificationEnabled()
  expect(permissions.isShowNotificationTip).toBe(true)
  permissions.hideNotificationTip()

  vi.setSystemTime(new Date(nextShow).getTime() - 1)
  const restarted = await openApp(host.storage)
  await restarted.permissions.updateNotificationEnabled()
  expect(restarted.permissions.isShowNotificationTip).toBe(false)
  vi.setSystemTime(new Date(nextShow))
  await restarted.permissions.updateNotificationEnabled()
  expect(restarted.permissions.isShowNotificationTip).toBe(true)

  restarted.simulator.set('permission-notification', '允许')
  await restarted.permissions.updateNotificationEnabled()
  expect(restarted.permissions.isShowNotificationTip).toBe(false)
})

it('answers a check anew each time, but keeps the derived flag for the run', async () => {
  const { simulator, permissions } = await openApp()
  expect([permissions.checkAlbumPermission(), permissions.isAlbumEnabled]).toEqual([true, true])
  simulator.set('permission-album', '拒绝')
  expect([permissions.checkAlbumPermission(), permissions.isAlbumEnabled]).toEqual([false, true])
})

it('explains the way by hand on a phone whose settings it cannot open', async () => {
  const { host, permissions } = await openApp()
  host.device.info.osName = 'harmony'
  const { useSystemInfoStore } = await import('./system-info')
  useSystemInfoStore().refreshSystemInfo()
  await permissions.navigateToAppSettings()
  expect(host.ui.modals).toMatchObject([{ title: '跳转应用设置失败', showCancel: false, content: expect.stringContaining('「应用管理」') }])
})
