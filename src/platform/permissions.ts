import { isApp, isSimulated } from './build'
import { isSimulatedLocationRefused } from './location'
import { simulated } from './simulator'

export type Permission = 'notification' | 'album' | 'call' | 'camera' | 'location'

const REFUSED = '拒绝'

const simulatedAnswers = /* @__PURE__ */ simulateAnswers()

function simulateAnswers() {
  const choose = (name: string, label: string) => simulated(`permission-${name}`, label, ['允许', REFUSED])
  return {
    notification: choose('notification', '通知权限'),
    album: choose('album', '相册权限'),
    call: choose('call', '电话权限'),
    camera: choose('camera', '相机权限'),
  }
}

/** Reads whether the user lets the app do something, without asking. */
export function isPermitted(permission: Permission, osName: string, majorVersion: number) {
  if (!isSimulated)
    return !isApp || askSystem(permission, osName, majorVersion)
  return permission === 'location' ? !isSimulatedLocationRefused() : simulatedAnswers[permission]() !== REFUSED
}

export function askSystem(permission: Permission, osName: string, majorVersion: number) {
  switch (osName) {
    case 'android': return askAndroid(permission, majorVersion)
    case 'ios': return askIos(permission, majorVersion)
    default: return true
  }
}

function askAndroid(permission: Permission, version: number): boolean {
  const activity = plus.android.runtimeMainActivity()
  if (permission === 'notification') {
    return version < 8
      || plus.android.invoke(plus.android.invoke(activity, 'getSystemService', 'notification'), 'areNotificationsEnabled')
  }

  const names = {
    album: [version >= 13 ? 'READ_MEDIA_IMAGES' : 'READ_EXTERNAL_STORAGE'],
    call: ['CALL_PHONE'],
    camera: ['CAMERA'],
    location: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
  }[permission]
  return version < 6
    || names.some(name => plus.android.invoke(activity, 'checkSelfPermission', `android.permission.${name}`) === 0)
}

function askIos(permission: Permission, version: number): boolean {
  switch (permission) {
    case 'notification': return version < 8 || getIosNotificationTypes() !== 0
    case 'album': return version < 8 || isIosAuthorized('PHPhotoLibrary', 'authorizationStatus')
    case 'camera': return version < 7 || isIosAuthorized('AVCaptureDevice', 'authorizationStatusForMediaType:', 'vide')
    case 'location': return isIosAuthorized('CLLocationManager', 'authorizationStatus')
    case 'call': return true
  }
}

/** Returns the allowed kinds of notification as bits, or undefined if the phone doesn't tell them. */
function getIosNotificationTypes(): number | undefined {
  const application = plus.ios.invoke('UIApplication', 'sharedApplication')
  return plus.ios.invoke(application, 'currentUserNotificationSettings')?.plusGetAttribute('types')
}

/** Whether the status is 3 (allowed) or 4 (allowed in part). */
function isIosAuthorized(className: string, method: string, ...subject: string[]) {
  return [3, 4].includes(plus.ios.invoke(className, method, ...subject))
}
