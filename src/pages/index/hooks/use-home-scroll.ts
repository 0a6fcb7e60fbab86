import type { Ref } from 'vue'
import { throttle } from 'es-toolkit'
import { computed, nextTick, ref, watch } from 'vue'
import { useGetRect } from '@/hooks/page/use-get-rect'

const MEASURE_INTERVAL = 300
const FAR_DOWN = 1000

/**
 * Where the page stands: above the recommendations or in them, and at which place of each of their tabs.
 * `getContent`: what the height above them depends on, once it is there.
 */
export function useHomeScroll(isPageShown: Ref<boolean>, getContent: () => unknown[] | undefined) {
  const { getRect } = useGetRect()
  const scrollTop = ref(0)
  /** Height of what lies above the recommendations. */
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
  // Nobody needs the height before the first scroll.
  watch(getContent, () => contentHeight.value && measure())

  /** Below another page the preview reports the top, and comes back to the former place without a word. */
  function followScroll(page: { scrollTop: number }) {
    if (isPageShown.value)
      scrollTop.value = page.scrollTop
  }

  /** Places in pixels, by tab; a tab without one was not left yet. */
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
    // A new tab is short until its goods arrive; Android would then go back to where the former one was left.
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
