import type { WatchSource } from 'vue'
import type { ScrollState } from '@/components/base/qor-list/use-list-scroll'
import { watch } from 'vue'
import { useFolding } from '@/hooks/page/use-folding'

/** How far a resting finger may move the list before that counts as scrolling, in device pixels. */
const STANDSTILL = 10
const TOP = 50

/** Hides the tip above a list on the way down. It comes back near the top, and when one of `beginnings` changes. */
export function useFoldingTip(beginnings: WatchSource[]) {
  const { isFolded, fold, unfold } = useFolding()
  let last = 0

  function follow({ scrollTop, scrollHeight }: ScrollState) {
    if (Math.abs(scrollTop - last) <= STANDSTILL)
      return
    if (scrollTop < TOP)
      unfold()
    else if (scrollTop > last)
      fold(scrollHeight)
    last = scrollTop
  }

  watch(beginnings, () => {
    unfold()
    last = 0
  })

  return { isFolded, follow }
}
