import { focusManager, onlineManager } from '@tanstack/vue-query'
import { ref, shallowReactive } from 'vue'

/** How often the connection or the customer has come back. */
const returns = ref(0)
const countReturn = (isBack: boolean) => void (isBack && returns.value++)
onlineManager.subscribe(countReturn)
focusManager.subscribe(countReturn)

/**
 * Loads a component's failed pictures again when the connection or the customer is back, because the page host never
 * does. Each component remembers only its own failures, so that a page that opens later tries the pictures at once.
 */
export function useLostPictures() {
  /** By address: the number of returns before the last failure. */
  const lost = shallowReactive(new Map<string, number>())
  return {
    losePicture: (url: string) => void lost.set(url, returns.value),
    /** Returns the `src` of a picture: empty after a failure, until the next return. Only lost pictures are drawn anew. */
    sourceOf: (url: string) => lost.has(url) && lost.get(url) === returns.value ? '' : url,
  }
}
