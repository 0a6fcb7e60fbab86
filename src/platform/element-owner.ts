import type { ComponentPublicInstance } from 'vue'
import { isApp } from './build'

/**
 * The component that holds an element, as the calls for maps and films want it. WeChat looks for the element in its own
 * component, which the page host keeps behind ours; there is none before it is drawn.
 */
export function getElementOwner(component?: ComponentPublicInstance | null) {
  return isApp || !component ? component : Reflect.get(component, '$scope')
}
