import type { InjectionKey } from 'vue'
import type { ScrollState } from '@/components/base/qor-list/use-list-scroll'
import { computed, nextTick, reactive, ref } from 'vue'
import { useFolding } from '@/hooks/page/use-folding'

/** The header folds at a scroll offset above `FOLD_FROM`, and unfolds at `UNFOLD_BELOW` or less, in device pixels. */
const FOLD_FROM = 16
const UNFOLD_BELOW = 8
/** How long the header stays folded after a change of tabs, although the new list starts at its top, in ms. */
const TAB_CHANGE = 300

/** Folds the header above lists in tabs while the current tab's list is scrolled down, so that more rows fit. */
export function useHeaderFold(firstTab: string) {
  const currentTab = ref(firstTab)
  const { isFolded, fold, unfold } = useFolding()
  const offsets = reactive<Record<string, number>>({})
  /** The offset to which each list has to scroll. A list scrolls only when its value changes. */
  const scrollTops = reactive<Record<string, number>>({})
  let staysFoldedUntil = 0

  function scrolled(tab: string, { scrollTop, scrollHeight }: ScrollState) {
    offsets[tab] = scrollTop
    if (tab !== currentTab.value)
      return
    if (scrollTop > FOLD_FROM)
      fold(scrollHeight)
    else if (scrollTop <= UNFOLD_BELOW && Date.now() >= staysFoldedUntil)
      unfold()
  }

  const reachedTop = (tab: string) => scrolled(tab, { scrollTop: 0, scrollHeight: 0 })

  function pulledDown(tab: string) {
    if (tab !== currentTab.value || !isFolded.value)
      return
    staysFoldedUntil = 0
    reachedTop(tab)
  }

  async function changeTab(tab: string) {
    if (isFolded.value)
      staysFoldedUntil = Date.now() + TAB_CHANGE
    currentTab.value = tab
    offsets[tab] = 0
    scrollTops[tab] = 1
    await nextTick()
    scrollTops[tab] = 0
  }

  return {
    currentTab,
    isFolded,
    offset: computed(() => offsets[currentTab.value] ?? 0),
    scrollTops,
    scrolled,
    reachedTop,
    pulledDown,
    changeTab,
  }
}

export const HEADER_FOLD: InjectionKey<ReturnType<typeof useHeaderFold>> = Symbol('header fold')
