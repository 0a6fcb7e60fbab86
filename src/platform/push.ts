import { isApp, isSimulated } from './build'
import { onSimulated, simulator } from './simulator'
import { isStartedBy } from './start-cause'

export interface PushMessage {
  title?: string
  content?: string
  /** A record, or its JSON text. */
  payload?: unknown
}

/** Returns the id by which the push service knows this phone; empty if there is none. */
export function getPushClientId(): string {
  if (!isApp || isSimulated)
    return ''
  try {
    return plus.push.getClientInfo().clientid ?? ''
  }
  catch (error) {
    console.error(error)
    return ''
  }
}

/**
 * Phone app only. Calls the listener when the customer taps a push message. A tap that has started the app is reported
 * to the first listener.
 */
export function onPushClick(listener: (message: PushMessage) => void) {
  listen('click', listener)
  if (isSimulated && isStartedBy('推送消息'))
    setTimeout(listener, 0, {})
}

/** Phone app only. Calls the listener when a push message comes while the app is running. */
export function onPushReceive(listener: (message: PushMessage) => void) {
  listen('receive', listener)
}

function listen(event: 'click' | 'receive', listener: (message: PushMessage) => void) {
  if (isSimulated)
    return void onSimulated(`push-${event}`, message => listener(message ?? {}))
  // The page host's own type says that the message is a string.
  plus.push.addEventListener(event, (message: PushMessage | string) => typeof message === 'object' && listener(message))
}

/** Phone app only: puts a message into the phone's list of notifications. */
export function createNotification(message: { title: string, content: string, payload: string }) {
  const { title, content, payload } = message
  if (isSimulated) {
    uni.showToast({ title: `${title}\n${content}`, icon: 'none' })
    simulator.raise('push-receive', message)
    return
  }
  const options = { ...message, cover: false, sound: 'system' } as const
  plus.push.createMessage(content, payload, options)
}
