import { ref } from 'vue'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { FADE_DISTANCE } from './fade'

/**
 * Tells the navigation bar how far the page has scrolled. `scrollTop` stops where the bar has its last colour, so that
 * further scrolling draws nothing. The page has to pass `followScroll` to its own `onPageScroll`.
 */
export function useBarScroll() {
  const scrollTop = ref(0)
  const isPageShown = usePageShown()

  function followScroll(page: { scrollTop: number }) {
    // The browser scrolls a page to its top when the customer leaves it.
    if (isPageShown.value)
      scrollTop.value = Math.min(page.scrollTop, FADE_DISTANCE)
  }

  return { scrollTop, followScroll }
}
