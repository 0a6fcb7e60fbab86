import type { WebMessageEvent } from '@/platform/web-messages'
import { onUnmounted } from 'vue'
import { onWebMessage } from '@/platform/web-messages'

export interface WebMessage {
  type: string
  [field: string]: unknown
}

function isMessage(message: unknown): message is WebMessage {
  return typeof message === 'object' && message !== null && 'type' in message && typeof message.type === 'string'
}

/** Listens to the page in a web view; gives the handler for the view's own event. */
export function useWebMessages(listener: (message: WebMessage) => void) {
  function handlePostMessage({ detail }: WebMessageEvent) {
    const [message] = detail.data
    if (isMessage(message))
      listener(message)
  }
  onUnmounted(onWebMessage(handlePostMessage))
  return handlePostMessage
}
