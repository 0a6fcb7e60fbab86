import type { Ref } from 'vue'
import { hashKey } from '@tanstack/vue-query'
import { nextTick, watch } from 'vue'
import { useGetRect } from '@/hooks/page/use-get-rect'
import { useScrollTop } from '@/hooks/page/use-scroll-top'
import { getWindowInfo } from '@/utils/layout'

export interface ListScrollSettings {
  queryKey?: unknown[]
  scrollTop: number
  lowerThreshold: number
}

export interface ScrollState {
  scrollTop: number
  scrollHeight: number
}

/** Scrolls a list, and calls `reachEnd` when its end is near. */
export function useListScroll(settings: ListScrollSettings, rows: Ref<unknown[]>, reachEnd: () => void) {
  const { getRect } = useGetRect()
  const { windowHeight } = getWindowInfo()
  const { position, follow: followScroll, scrollTo } = useScrollTop(settings.scrollTop)
  let offset = 0
  let listHeight = windowHeight

  watch(() => settings.scrollTop, top => position.value = top)

  // With another query key, the list starts at its first row.
  watch(() => hashKey(settings.queryKey ?? []), () => scrollTo(0))

  function lookForEnd(contentHeight: number) {
    if (contentHeight - offset - listHeight <= settings.lowerThreshold)
      reachEnd()
  }

  // Looks for the end too: the page host reports it only now and then, and never if the rows don't fill the list.
  watch(rows, async () => {
    if (!rows.value.length)
      return
    await nextTick()
    try {
      const [list, content] = await Promise.all([getRect('.qor-list'), getRect('.qor-list-rows')])
      listHeight = Math.min(list.height ?? 0, windowHeight)
      lookForEnd(content.height ?? 0)
    }
    catch {
      // The list is not on the screen now.
    }
  }, { immediate: true, flush: 'post' })

  function follow({ scrollTop, scrollHeight }: ScrollState) {
    offset = scrollTop
    followScroll(scrollTop)
    lookForEnd(scrollHeight)
  }

  return { position, follow, scrollBy: (distance: number) => scrollTo(offset + distance) }
}
