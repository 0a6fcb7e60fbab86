import { onUnhandledRejection } from '@dcloudio/uni-app'
import { isSimulated } from './build'

/**
 * Tells of promises that failed with nobody listening: WeChat tells the page host, a browser its window.
 * The phone app's script layer has no sign of them; there `onError` tells of failures in components.
 */
export function onRejection(listener: (reason: unknown) => void) {
  onUnhandledRejection(({ reason }) => listener(reason))
  if (isSimulated)
    addEventListener('unhandledrejection', ({ reason }) => listener(reason))
}
