import type { ComponentPublicInstance } from 'vue'
import { isApp } from './build'

/**
 * Returns the component that holds an element, as `createMapContext` and `createVideoContext` need it. The mini program
 * needs WeChat's own component, which the page host keeps in our component's `$scope`; undefined before it is drawn.
 */
export function getElementOwner(component?: ComponentPublicInstance | null) {
  return isApp || !component ? component : Reflect.get(component, '$scope')
}
