import type { Permission } from './permissions'
import { expect, it, vi } from 'vitest'

/** A phone whose system grants what is listed and nothing else. */
function holdPhone(granted: string[]) {
  const invoke = (target: unknown, method: string, ...args: string[]) => {
    const [argument] = args
    if (method === 'checkSelfPermission')
      return granted.includes(String(argument)) ? 0 : -1
    // As on an iPhone, a call needs one argument for each colon in the method's name.
    if (method.startsWith('authorizationStatus') && args.length === method.split(':').length - 1)
      return granted.includes(String(target)) ? 4 : 2
    return granted.includes(method)
  }
  vi.stubGlobal('plus', { android: { invoke, runtimeMainActivity: () => ({}) }, ios: { invoke } })
}

it.each<[string, number, Permission, string | null]>([
  ['android', 13, 'album', 'android.permission.READ_MEDIA_IMAGES'],
  ['android', 12, 'album', 'android.permission.READ_EXTERNAL_STORAGE'],
  ['android', 6, 'camera', 'android.permission.CAMERA'],
  ['android', 6, 'call', 'android.permission.CALL_PHONE'],
  ['android', 6, 'location', 'android.permission.ACCESS_COARSE_LOCATION'],
  ['android', 6, 'location', 'android.permission.ACCESS_FINE_LOCATION'],
  ['android', 5, 'album', null],
  ['android', 8, 'notification', 'areNotificationsEnabled'],
  ['android', 7, 'notification', null],
  ['ios', 8, 'album', 'PHPhotoLibrary'],
  ['ios', 7, 'camera', 'AVCaptureDevice'],
  ['ios', 7, 'location', 'CLLocationManager'],
  ['ios', 17, 'call', null],
  ['harmony', 5, 'camera', null],
])('%s %i: %s hangs on %s', async (osName, version, permission, needed) => {
  const { askSystem } = await import('./permissions')
  holdPhone([])
  expect(askSystem(permission, osName, version)).toBe(needed === null)
  holdPhone(needed ? [needed] : [])
  expect(askSystem(permission, osName, version)).toBe(true)
})
