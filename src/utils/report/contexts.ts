import type { Contexts } from './client'
import { getPlatformName } from '@/platform/build'
import { getCurrentRoute } from '@/utils/current-page'

/** What stays the same until the next launch: phone, system and host. */
export async function readLaunchContexts() {
  const [system, { networkType }] = await Promise.all([
    new Promise<UniNamespace.GetSystemInfoResult>((success, fail) => uni.getSystemInfo({ success, fail })),
    new Promise<UniNamespace.GetNetworkTypeSuccess>((success, fail) => uni.getNetworkType({ success, fail })),
  ])
  const app = uni.getAppBaseInfo()
  const sdkVersion = system.SDKVersion || 'unknown'
  const contexts: Contexts = {
    device: {
      type: 'device',
      model: system.deviceModel,
      orientation: system.deviceOrientation,
      brand: system.deviceBrand,
      screen_height_pixels: system.screenHeight,
      screen_width_pixels: system.screenWidth,
      screen_dpi: system.devicePixelRatio,
      online: networkType !== 'none',
      device_type: system.deviceType,
    },
    os: { type: 'os', name: system.osName, version: system.osVersion },
    runtime: {
      type: 'runtime',
      name: getPlatformName(),
      version: system.uniRuntimeVersion,
      sdk_version: sdkVersion,
      host_name: app.hostName,
      host_version: app.hostVersion,
    },
    browser: { type: 'browser', name: system.browserName, version: system.browserVersion },
    culture: { type: 'culture', locale: system.osLanguage },
  }
  return { contexts, sdkVersion }
}

export function readAppContext() {
  const { appName, appVersion, appVersionCode } = uni.getAppBaseInfo()
  return {
    type: 'app',
    device_app_hash: uni.getDeviceInfo().deviceId,
    app_name: appName,
    app_version: appVersion,
    app_build: appVersionCode,
    // The browser preview's host has no permission settings.
    permissions: JSON.stringify(uni.getAppAuthorizeSetting?.()),
    view_names: [`/${getCurrentRoute() ?? 'unknown'}`],
    start_type: uni.getLaunchOptionsSync().launcher,
  }
}
