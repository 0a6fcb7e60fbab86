import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { ref } from 'vue'
import { deleteCard } from '@/api/stored-cards'
import { queueToast } from '@/constants/common'

/** Deletes a card after the customer has confirmed it. Other cards can't be deleted meanwhile. */
export function useCardRemoval(reload: () => Promise<unknown>) {
  const popup = ref<PopupHandle>()
  let pendingId: string | undefined

  function ask(id: string) {
    if (pendingId !== undefined)
      return
    pendingId = id
    popup.value?.open()
  }

  const keep = () => void (pendingId = undefined)

  async function remove() {
    if (pendingId === undefined)
      return
    try {
      await deleteCard(pendingId)
      queueToast('删除成功')
      await reload()
    }
    catch (error) {
      console.error(error)
    }
    finally {
      keep()
    }
  }

  return { popup, ask, keep, remove }
}
