import type { Callbacks } from './callbacks'
import { hostCall } from './callbacks'

type NetworkListener = (status: { isConnected: boolean, networkType: string }) => void

/** A pretended phone with its model, network and position. Tests change its fields. */
export function createDevice() {
  const networkListeners = new Set<NetworkListener>()
  const state = {
    info: {
      deviceId: 'device-1',
      deviceBrand: 'acme',
      deviceModel: 'One',
      deviceType: 'phone',
      brand: 'acme',
      model: 'One',
      system: 'Android 13',
      platform: 'android',
      osName: 'android',
      osVersion: '13',
      osLanguage: 'zh-CN',
      devicePixelRatio: 2,
      screenWidth: 375,
      screenHeight: 812,
      windowWidth: 375,
      windowHeight: 812,
      windowTop: 0,
      windowBottom: 0,
      statusBarHeight: 44,
      safeArea: { left: 0, right: 375, top: 44, bottom: 778, width: 375, height: 734 },
      safeAreaInsets: { left: 0, right: 0, top: 44, bottom: 34 },
      deviceOrientation: 'portrait',
    },
    app: {
      appId: '__UNI__TEST',
      appName: '禾岚食品',
      appVersion: '1.0.0',
      appVersionCode: '100',
      appLanguage: 'zh-Hans',
      uniPlatform: 'app',
      uniRuntimeVersion: '3.0',
      hostName: 'host',
      hostVersion: '1.0',
      SDKVersion: '',
    },
    authorization: { locationAuthorized: 'authorized', notificationAuthorized: 'authorized' } as Record<string, string>,
    /** The page and query with which the app last came to the foreground. `launcher` is what opened it. */
    enterOptions: { path: 'pages/index/index', query: {} } as { path: string, query: Record<string, string>, launcher?: string },
    networkType: 'wifi',
    wechatCode: 'wechat-member',
    /** Null if the phone can't find its position. */
    position: { latitude: 24.475241, longitude: 118.189563 } as { latitude: number, longitude: number } | null,
  }

  function setNetwork(networkType: string) {
    state.networkType = networkType
    for (const listener of [...networkListeners])
      listener({ isConnected: networkType !== 'none', networkType })
  }

  const systemInfo = () => ({ ...state.info, ...state.app, version: state.app.appVersion })
  const api = {
    getSystemInfoSync: systemInfo,
    getSystemInfo: hostCall('getSystemInfo', (_: Callbacks) => systemInfo()),
    getDeviceInfo: () => state.info,
    getWindowInfo: () => ({ ...state.info, pixelRatio: state.info.devicePixelRatio }),
    getAppBaseInfo: () => ({ ...state.app, version: state.app.appVersion }),
    getAppAuthorizeSetting: () => state.authorization,
    getLaunchOptionsSync: () => ({ path: 'pages/index/index', query: {}, scene: 1001 }),
    getEnterOptionsSync: () => state.enterOptions,
    getNetworkType: hostCall('getNetworkType', (_: Callbacks) => ({ networkType: state.networkType })),
    onNetworkStatusChange: (listener: NetworkListener) => void networkListeners.add(listener),
    offNetworkStatusChange: (listener: NetworkListener) => void networkListeners.delete(listener),
    getLocation: hostCall('getLocation', (_: Callbacks) => {
      if (!state.position)
        throw new Error('no position')
      return state.position
    }),
    /** For the mini program: returns a code that stands for the customer's WeChat account. */
    login: hostCall('login', (_: Callbacks) => ({ code: state.wechatCode })),
    upx2px: (units: number) => units * state.info.screenWidth / 750,
    rpx2px: (units: number) => units * state.info.screenWidth / 750,
  }
  return Object.assign(state, { api, setNetwork })
}

export type Device = ReturnType<typeof createDevice>
