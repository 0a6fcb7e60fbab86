/** True in the phone app and in its browser preview, false in the mini program. Fixed by the build. */
export const isApp = process.env.UNI_PLATFORM !== 'mp-weixin'

export const isAppPlus = isApp

/** The host platform's name: "app", "mp-weixin", or "devtools" in WeChat's developer tools. */
export function getPlatformName(): string {
  if (isApp)
    return 'app'
  return uni.getDeviceInfo().platform === 'devtools' ? 'devtools' : 'mp-weixin'
}

/** Whether the phone runs Android, for the mini program as well as for the phone app. */
export const isAndroid = () => uni.getDeviceInfo().platform === 'android'

/** True in the browser preview and the unit tests, which run the phone app on a simulated phone. */
export const isSimulated = process.env.UNI_PLATFORM === 'h5'
