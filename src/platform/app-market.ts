import { isSimulated } from './build'
import { simulated } from './simulator'

const MISSING = '打不开'

const simulatedMarket = /* @__PURE__ */ simulated('app-market', '应用市场', ['可以打开', MISSING])

/** Phone app on iOS only. */
export function launchAppStore(link: string, onFail: () => void) {
  isSimulated ? simulateMarket(link, onFail) : plus.runtime.launchApplication({ action: link }, onFail)
}

/** Phone app on Android only. */
export function openMarketLink(link: string, onFail: () => void) {
  isSimulated ? simulateMarket(link, onFail) : plus.runtime.openURL(link, onFail)
}

/** Opens Huawei's market through the app's own plugin, which doesn't report whether that worked. */
export function updateFromHuawei() {
  if (isSimulated)
    simulateMarket('huawei')
  else
    uni.requireNativePlugin('qor-app-update').huaweiUpdateByJs()
}

/** A browser has no app market: a toast names what a phone would open. */
function simulateMarket(link: string, onFail = () => {}) {
  if (simulatedMarket() === MISSING)
    onFail()
  else
    uni.showToast({ title: link, icon: 'none' })
}
