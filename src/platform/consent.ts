import { isApp, isSimulated } from './build'

/** The page host's own type lacks `agreePrivacy`. */
interface Runtime {
  agreePrivacy?: () => void
  quit: () => void
}

/** Tells the phone app's page host that the customer has agreed to the privacy policy, as its own dialog would. */
export function recordConsent() {
  if (isSimulated)
    return simulate('已同意隐私政策')
  if (!isApp)
    return
  const runtime: Runtime = plus.runtime
  runtime.agreePrivacy?.()
}

/** Closes the app, except on an iPhone, where no app can close itself. */
export function quitApp() {
  if (isSimulated)
    return simulate('退出应用')
  if (isApp)
    plus.runtime.quit()
  else
    uni.exitMiniProgram({ fail: console.error })
}

/** A browser can't do this: a toast names what a phone would do. */
function simulate(title: string) {
  uni.showToast({ title, icon: 'none' })
}
