import type { Ref } from 'vue'
import { watch } from 'vue'
import { queueToast } from '@/constants/common'
import { closeOrGoHome } from '@/utils/navigation'
import { usePageMoves } from '../page/use-page-moves'

/** When the page's subject is over, such as an offer, shows `text` and closes the page after `readingTime`, in ms. */
export function useEnding(isOver: Ref<boolean>, text: string, readingTime: number) {
  const { whenOnTop } = usePageMoves()
  watch(isOver, (over) => {
    if (!over)
      return
    queueToast(text)
    // Checked again: the customer may have changed to a store in which the subject is not over.
    whenOnTop(() => isOver.value && closeOrGoHome(), { after: readingTime })
  }, { immediate: true })
}
