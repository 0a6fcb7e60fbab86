import type { InjectionKey } from 'vue'
import { computed, nextTick, reactive, ref } from 'vue'

/** How far a list scrolls before it folds the header, and how near to its top it unfolds it again. */
const FOLD_FROM = 16
const UNFOLD_BELOW = 8
/** A new tab begins at its top, which is no reason to unfold. */
const TAB_CHANGE = 300

/** The header over lists in tabs: it makes room for the rows while the list of the current tab is scrolled. */
export function useHeaderFold(firstTab: string) {
  const currentTab = ref(firstTab)
  const isFolded = ref(false)
  const offsets = reactive<Record<string, number>>({})
  /** Where each list is told to scroll; it follows changes only. */
  const scrollTops = reactive<Record<string, number>>({})
  let staysFoldedUntil = 0

  function unfold() {
    if (Date.now() >= staysFoldedUntil)
      isFolded.value = false
  }

  function scrolled(tab: string, scrollTop: number) {
    offsets[tab] = scrollTop
    if (tab !== currentTab.value)
      return
    if (scrollTop > FOLD_FROM)
      isFolded.value = true
    else if (scrollTop <= UNFOLD_BELOW)
      unfold()
  }

  function pulledDown(tab: string) {
    if (tab !== currentTab.value || !isFolded.value)
      return
    staysFoldedUntil = 0
    scrolled(tab, 0)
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
    reachedTop: (tab: string) => scrolled(tab, 0),
    pulledDown,
    changeTab,
  }
}

export const HEADER_FOLD: InjectionKey<ReturnType<typeof useHeaderFold>> = Symbol('header fold')
