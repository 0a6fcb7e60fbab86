import { throttle } from 'es-toolkit'
import { queueToast } from '@/constants/common'
import { settings } from '@/constants/settings'
import { launchAppStore, openMarketLink, updateFromHuawei } from '@/platform/app-market'

const TAP_INTERVAL = 1000

/** Opens the app's page in the phone's market. */
export const openAppMarket = throttle(() => {
  const { platform, deviceBrand } = uni.getDeviceInfo()
  if (platform === 'ios')
    return launchAppStore(`itms-apps://itunes.apple.com/cn/app/id${settings.appStoreId}`, tellFailure)
  const brand = deviceBrand?.toLowerCase()
  if (brand === 'huawei')
    updateFromHuawei()
  else if (platform === 'android')
    openMarketLink(marketPage(brand) + settings.androidPackage, tellFailure)
}, TAP_INTERVAL, { edges: ['leading'] })

function tellFailure() {
  queueToast('打开应用市场失败')
}

function marketPage(brand?: string) {
  switch (brand) {
    case 'samsung': return 'samsungapps://ProductDetail/'
    case 'vivo': return 'vivomarket://details?id='
    default: return 'market://details?id='
  }
}
