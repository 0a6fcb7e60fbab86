import { ref } from 'vue'
import { FADE_DISTANCE } from './fade'

/**
 * How far the page has scrolled, as far as its bar changes with it: further down, scrolling draws nothing anew.
 * The page hands `followScroll` to its own `onPageScroll`.
 */
export function useBarScroll() {
  const scrollTop = ref(0)

  function followScroll(page: { scrollTop: number }) {
    scrollTop.value = Math.min(page.scrollTop, FADE_DISTANCE)
  }

  return { scrollTop, followScroll }
}
