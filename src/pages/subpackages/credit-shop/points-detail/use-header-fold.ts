import type { InjectionKey } from 'vue'
import type { ScrollState } from '@/components/base/qor-list/use-list-scroll'
import { computed, nextTick, reactive, ref } from 'vue'
import { useFolding } from '@/hooks/page/use-folding'

/** How far a list scrolls before it folds the header, and how near to its top it unfolds it again. */
const FOLD_FROM = 16
const UNFOLD_BELOW = 8
/** A new tab begins at its top, which is no reason to unfold. */
const TAB_CHANGE = 300

/** The header over lists in tabs: it makes room for the rows while the list of the current tab is scrolled. */
export function useHeaderFold(firstTab: string) {
  const currentTab = ref(firstTab)
  const { isFolded, fold, unfold } = useFolding()
  const offsets = reactive<Record<string, number>>({})
  /** Where each list is told to scroll; it follows changes only. */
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
