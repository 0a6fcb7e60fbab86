import { isSimulated } from './build'
import { onSimulated, simulated } from './simulator'
import { isStartedBy } from './start-cause'

/** The app's own plugin for its shortcut on the home screen. */
export interface AppShortcut {
  installListener: () => void
  /** The address that the shortcut opened the app with, until it is cleared. */
  getLaunchArguments: () => string | undefined
  clearLaunchArguments: () => void
}

export const SHORTCUT_ADDRESS = 'qzk://pages/member-pay/index?src=app_shortcut'
const BROKEN = '出错'

const simulatedPlugin = /* @__PURE__ */ simulated('app-shortcut', '快捷方式插件', ['正常', BROKEN])
const simulatedShortcut = /* @__PURE__ */ simulateShortcut()

/** Phone app only. */
export function getAppShortcut(): AppShortcut {
  return isSimulated ? simulatedShortcut : uni.requireNativePlugin('qor-app-shortcut')
}

function simulateShortcut(): AppShortcut {
  let address = isStartedBy('快捷方式') ? SHORTCUT_ADDRESS : undefined

  function answer<Result>(work: () => Result) {
    if (simulatedPlugin() === BROKEN)
      throw new Error('qor-app-shortcut')
    return work()
  }

  return {
    installListener: () => answer(() => {
      onSimulated('shortcut', (opened) => {
        address = String(opened ?? SHORTCUT_ADDRESS)
        // A tap on the shortcut also brings the app to the front, which the page host learns from this event.
        document.dispatchEvent(new Event('visibilitychange'))
      })
    }),
    getLaunchArguments: () => answer(() => address),
    clearLaunchArguments: () => answer(() => address = undefined),
  }
}
