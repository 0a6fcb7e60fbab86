import { ref } from 'vue'
import { getWindowInfo } from '@/utils/layout'

/** What stands above a list and folds away for who reads on. */
export function useFolding() {
  const isFolded = ref(false)

  /**
   * `listHeight`: of all rows. Folding gives the list more room. One that then fits would slide back to its top, which
   * unfolds what was folded, and so on without end; one that is longer than the screen never fits.
   */
  function fold(listHeight: number) {
    if (listHeight > getWindowInfo().windowHeight)
      isFolded.value = true
  }

  return { isFolded, fold, unfold: () => void (isFolded.value = false) }
}
