import { SERVICE_CITIES } from '@/constants/service-cities'
import { isApp, isSimulated } from './build'
import { simulated, simulator } from './simulator'

export type LocationPermission = ReturnType<typeof uni.getAppAuthorizeSetting>['locationAuthorized']

export interface DevicePosition {
  latitude: number
  longitude: number
}

const REFUSED = '拒绝授权'
const NO_SIGNAL = '没有信号'
const NOT_ASKED = '尚未询问'

/** A served city by name, or any place as "latitude,longitude". */
const simulatedPlace = /* @__PURE__ */ simulatePlace()

function simulatePlace() {
  return simulated('location', '手机位置', [...SERVICE_CITIES.map(({ name }) => name), NOT_ASKED, REFUSED, NO_SIGNAL])
}

export const isSimulatedLocationRefused = () => simulatedPlace() === REFUSED

/** Asks the phone once where it is, in gcj02 degrees; the phone may ask its owner first. */
export function getDevicePosition(): Promise<DevicePosition> {
  if (isSimulated) {
    // The phone's owner is asked now, and agrees.
    if (simulatedPlace() === NOT_ASKED)
      simulator.set('location', SERVICE_CITIES[0].name)
    return getSimulatedPosition(simulatedPlace())
  }
  return new Promise((resolve, reject) =>
    uni.getLocation({ type: 'gcj02', isHighAccuracy: true, geocode: true, success: resolve, fail: reject }))
}

/** Reads whether the phone lets the app, or WeChat, locate. */
export function getSystemLocationPermission(): LocationPermission {
  if (!isSimulated)
    return uni.getAppAuthorizeSetting().locationAuthorized
  if (isSimulatedLocationRefused())
    return 'denied'
  return simulatedPlace() === NOT_ASKED ? 'not determined' : 'authorized'
}

/** Reads whether the app may locate, without asking anybody. */
export async function getLocationPermission(): Promise<LocationPermission> {
  if (isApp)
    return getSystemLocationPermission()
  const { authSetting } = await uni.getSetting({})
  return authSetting['scope.userLocation'] ? 'authorized' : 'denied'
}

export async function getSimulatedPosition(place: string): Promise<DevicePosition> {
  if (place === REFUSED)
    throw Object.assign(new Error('getLocation:fail auth deny'), { errMsg: 'getLocation:fail auth deny' })
  if (place === NO_SIGNAL)
    return new Promise(() => {})

  const city = SERVICE_CITIES.find(({ name }) => name === place)
  if (city)
    return { latitude: city.store.latitude, longitude: city.store.longitude }
  const [latitude, longitude] = place.split(',').map(Number)
  return { latitude, longitude }
}
