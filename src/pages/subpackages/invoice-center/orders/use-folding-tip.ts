import type { Ref } from 'vue'
import { ref, watch } from 'vue'

/** Moves of a finger that rests. */
const STANDSTILL = 10
const TOP = 50

/** Whether the tip above a list shows: it makes way for who scrolls down, and is back at the top and in each new list. */
export function useFoldingTip(listKey: Ref<unknown>) {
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

  watch(listKey, () => isTipShown.value = true)

  return { isTipShown, follow }
}
