import type { WatchSource } from 'vue'
import type { ScrollState } from '@/components/base/qor-list/use-list-scroll'
import { watch } from 'vue'
import { useFolding } from '@/hooks/page/use-folding'

/** Moves of a finger that rests. */
const STANDSTILL = 10
const TOP = 50

/** The tip above a list makes way for who scrolls down. It is back at the top and wherever a list begins anew. */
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
