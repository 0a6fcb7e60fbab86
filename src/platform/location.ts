import { SERVICE_CITIES } from '@/constants/service-cities'
import { isApp, isSimulated } from './build'
import { simulated } from './simulator'

export type LocationPermission = ReturnType<typeof uni.getAppAuthorizeSetting>['locationAuthorized']

export interface DevicePosition {
  latitude: number
  longitude: number
}

const REFUSED = '拒绝授权'
const NO_SIGNAL = '没有信号'

/** A served city by name, or any place as "latitude,longitude". */
const simulatedPlace = /* @__PURE__ */ simulatePlace()

function simulatePlace() {
  return simulated('location', '手机位置', [...SERVICE_CITIES.map(({ name }) => name), REFUSED, NO_SIGNAL])
}

export const isSimulatedLocationRefused = () => simulatedPlace() === REFUSED

/** Asks the phone once where it is, in gcj02 degrees; the phone may ask its owner first. */
export function getDevicePosition(): Promise<DevicePosition> {
  if (isSimulated)
    return getSimulatedPosition(simulatedPlace())
  return new Promise((resolve, reject) =>
    uni.getLocation({ type: 'gcj02', isHighAccuracy: true, geocode: true, success: resolve, fail: reject }))
}

/** Reads whether the app may locate, without asking anybody. */
export async function getLocationPermission(): Promise<LocationPermission> {
  if (isSimulated)
    return isSimulatedLocationRefused() ? 'denied' : 'authorized'
  if (isApp)
    return uni.getAppAuthorizeSetting().locationAuthorized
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
