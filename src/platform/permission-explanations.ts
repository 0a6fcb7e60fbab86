import { isSimulated } from './build'
import { showScreen } from './preview/screen'
import { onSimulated } from './simulator'

export interface PermissionListener {
  onRequest: (permissions: string[]) => void
  onConfirm: (permissions: string[]) => void
  onComplete: (permissions: string[]) => void
}

/** The app's own plugin: shows a text while Android asks for a permission. */
export interface PermissionExplanations {
  /** Sets the texts: HTML by the name of the permission. */
  setTips: (tips: Record<string, string>) => void
  addListener: (listener: PermissionListener) => void
  removeListener: () => void
}

const simulatedPlugin = /* @__PURE__ */ simulatePlugin()

/** Phone app on Android only. */
export function getPermissionExplanations(): PermissionExplanations {
  return isSimulated ? simulatedPlugin : uni.requireNativePlugin('qor-permission-tips')
}

function simulatePlugin(): PermissionExplanations {
  let tips: Record<string, string> = {}
  let stop = () => {}

  function ask(permission: string, { onRequest, onConfirm, onComplete }: PermissionListener) {
    onRequest([permission])
    onConfirm([permission])
    const close = showScreen(permissionScreen(tips[permission] ?? ''), {
      answer() {
        close()
        onComplete([permission])
      },
    })
  }

  return {
    setTips: texts => tips = texts,
    addListener: listener => stop = onSimulated('permission-request', name => ask(String(name ?? 'android.permission.CAMERA'), listener)),
    removeListener: () => stop(),
  }
}

/** Returns the markup of Android's permission dialog, with the plugin's text above it. Both buttons do the same. */
export function permissionScreen(tip: string) {
  return `
  <div style="position:absolute;inset:0;background:#0008"></div>
  <div style="position:absolute;top:calc(20 * var(--dp));left:calc(16 * var(--dp));right:calc(16 * var(--dp));padding:calc(16 * var(--dp));background:#fff;border-radius:calc(12 * var(--dp))">${tip}</div>
  <div style="position:absolute;bottom:calc(40 * var(--dp));left:calc(16 * var(--dp));right:calc(16 * var(--dp));text-align:center;background:#fff;border-radius:calc(12 * var(--dp))">
    <div data-tap="answer" style="line-height:calc(48 * var(--dp))">允许</div>
    <div data-tap="answer" style="line-height:calc(48 * var(--dp))">拒绝</div>
  </div>`
}
