import { onUnhandledRejection } from '@dcloudio/uni-app'
import { isSimulated } from './build'

/**
 * Tells of promises that failed with nobody listening.
 * The page host passes on only what WeChat notices; a browser tells its window. The phone app's script
 * layer has no sign of them: there the app learns of failures in components alone, through `onError`.
 */
export function onRejection(listener: (reason: unknown) => void) {
  onUnhandledRejection(({ reason }) => listener(reason))
  if (isSimulated)
    addEventListener('unhandledrejection', ({ reason }) => listener(reason))
}
