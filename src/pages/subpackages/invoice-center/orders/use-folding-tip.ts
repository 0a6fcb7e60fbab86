import type { WatchSource } from 'vue'
import { ref, watch } from 'vue'

/** Moves of a finger that rests. */
const STANDSTILL = 10
const TOP = 50

/** Whether the tip above a list shows: it makes way for who scrolls down, and is back at the top and wherever a list begins anew. */
export function useFoldingTip(beginnings: WatchSource[]) {
  const isTipShown = ref(true)
  let last = 0

  function follow(position: number) {
    if (Math.abs(position - last) <= STANDSTILL)
      return
    if (position < TOP)
      isTipShown.value = true
    else if (position > last)
      isTipShown.value = false
    last = position
  }

  watch(beginnings, () => {
    isTipShown.value = true
    last = 0
  })

  return { isTipShown, follow }
}
