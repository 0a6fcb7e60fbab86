import type { Ref } from 'vue'
import { throttle } from 'es-toolkit'
import { computed, nextTick, ref, watch } from 'vue'
import { useGetRect } from '@/hooks/page/use-get-rect'

const MEASURE_INTERVAL = 300
const FAR_DOWN = 1000

/**
 * Follows how far the page is scrolled, and remembers the scroll position of each recommendation tab. `getContent`
 * returns everything that the height above the recommendations depends on, or nothing until there is content.
 */
export function useHomeScroll(isPageShown: Ref<boolean>, getContent: () => unknown[] | undefined) {
  const { getRect } = useGetRect()
  const scrollTop = ref(0)
  /** The height of the content above the recommendations, in device pixels. */
  const contentHeight = ref(0)

  const measure = throttle(async () => {
    if (!isPageShown.value || !getContent())
      return
    await nextTick()
    try {
      const { height } = await getRect('#content-box')
      contentHeight.value = height || contentHeight.value
    }
    catch (error) {
      console.error('测量首页内容高度失败:', error)
    }
  }, MEASURE_INTERVAL, { edges: ['leading', 'trailing'] })
  watch(scrollTop, measure)
  // Not before the first scroll, because the height is not needed until then.
  watch(getContent, () => contentHeight.value && measure())

  /** Ignores events of a hidden page: the preview then reports the top, and does not report when it scrolls back. */
  function followScroll(page: { scrollTop: number }) {
    if (isPageShown.value)
      scrollTop.value = page.scrollTop
  }

  /** The scroll position at which each tab was left, in pixels. A tab that was never left has none. */
  let places: number[] = []
  let currentTab = 0

  function resetTabs() {
    places = []
    currentTab = 0
  }

  async function changeTab(index: number) {
    const place = places[index]
    places[currentTab] = scrollTop.value
    currentTab = index
    // Scrolls to a new tab before it is drawn: it is short until its goods arrive, and Android would then return to the
    // previous tab's position.
    if (place !== undefined)
      await nextTick()
    scrollTo(Math.max(contentHeight.value, place ?? 0))
  }

  function scrollTo(top: number) {
    if (isPageShown.value)
      uni.pageScrollTo({ scrollTop: top, duration: 0 })
  }

  return {
    followScroll,
    isScrolled: computed(() => scrollTop.value > 0),
    isFarDown: computed(() => scrollTop.value > FAR_DOWN),
    isSticky: computed(() => contentHeight.value > 0 && Math.ceil(scrollTop.value) >= Math.floor(contentHeight.value)),
    changeTab,
    resetTabs,
    scrollToTop: () => scrollTo(0),
  }
}
