import { isApp, isSimulated } from './build'

/** The host's own type knows no consent. */
interface Runtime {
  agreePrivacy?: () => void
  quit: () => void
}

/** Tells the phone app's host that the customer has agreed to the privacy policy, as its own prompt does. */
export function recordConsent() {
  if (isSimulated)
    return simulate('已同意隐私政策')
  if (!isApp)
    return
  const runtime: Runtime = plus.runtime
  runtime.agreePrivacy?.()
}

/** An iPhone lets no app end itself: there it stays open. */
export function quitApp() {
  if (isSimulated)
    return simulate('退出应用')
  if (isApp)
    plus.runtime.quit()
  else
    uni.exitMiniProgram({ fail: console.error })
}

/** A browser names what a phone would do. */
function simulate(title: string) {
  uni.showToast({ title, icon: 'none' })
}
