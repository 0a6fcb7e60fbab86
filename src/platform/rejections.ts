import { onUnhandledRejection } from '@dcloudio/uni-app'
import { isSimulated } from './build'

/**
 * Calls the listener for each promise that rejects without a handler. WeChat reports these through the page host, a
 * browser through its window. The phone app doesn't report them; there, `onError` reports failures in components.
 */
export function onRejection(listener: (reason: unknown) => void) {
  onUnhandledRejection(({ reason }) => listener(reason))
  if (isSimulated)
    addEventListener('unhandledrejection', ({ reason }) => listener(reason))
}
