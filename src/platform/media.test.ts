import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

it.each([
  ['chooseImage:fail No Permission', 1],
  ['chooseImage:fail', 0],
  ['chooseImage:fail User cancelled', 0],
  ['chooseImage:fail 用户取消', 0],
])('after "%s", opens the settings %i times', async (errMsg, times) => {
  vi.stubEnv('UNI_PLATFORM', 'app')
  const { device, uni } = createHost()
  device.authorization.cameraAuthorized = 'denied'
  const openSettings = vi.fn()
  Object.assign(uni, { openAppAuthorizeSetting: openSettings })
  const { openSettingsIfCameraRefused } = await import('./media')
  openSettingsIfCameraRefused({ errMsg })
  expect(openSettings).toHaveBeenCalledTimes(times)
})
