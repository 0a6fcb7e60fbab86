import { ref } from 'vue'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { FADE_DISTANCE } from './fade'

/**
 * How far the page has scrolled, as far as its bar changes with it: further down, scrolling draws nothing anew.
 * The page hands `followScroll` to its own `onPageScroll`.
 */
export function useBarScroll() {
  const scrollTop = ref(0)
  const isPageShown = usePageShown()

  function followScroll(page: { scrollTop: number }) {
    // The browser scrolls a page up that is being left.
    if (isPageShown.value)
      scrollTop.value = Math.min(page.scrollTop, FADE_DISTANCE)
  }

  return { scrollTop, followScroll }
}
