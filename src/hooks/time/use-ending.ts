import type { Ref } from 'vue'
import { watch } from 'vue'
import { queueToast } from '@/constants/common'
import { closeOrGoHome } from '@/utils/navigation'
import { usePageMoves } from '../page/use-page-moves'

/** For a page that shows nothing once its subject is over: it says so, and closes after the time that it takes to read. */
export function useEnding(isOver: Ref<boolean>, text: string, readingTime: number) {
  const { whenOnTop } = usePageMoves()
  watch(isOver, (over) => {
    if (!over)
      return
    queueToast(text)
    // In another store, where the customer may be by then, it may go on.
    whenOnTop(() => isOver.value && closeOrGoHome(), { after: readingTime })
  }, { immediate: true })
}
