import type { Ref } from 'vue'
import { ref } from 'vue'
import { AppendOrderChangeReason } from '@/constants/append-order'
import { useAppendOrderStore } from '@/store/modules/append-order'

/** What a switch of modes and stores, and the address line, do again when the append has ended. */
interface GuardedParts {
  location: Ref<{ changeAddress: () => void } | undefined>
  storeSelect: Ref<{ open: () => void } | undefined>
}

interface SwitchHandle { endAppendOrder: () => void }

/** Another address, store or mode would end the append to a paid order: the customer is asked first. */
export function useAppendGuard({ location, storeSelect }: GuardedParts) {
  const append = useAppendOrderStore()
  const endAppendPop = ref<{ open: (reason: AppendOrderChangeReason) => void }>()
  const deliverySwitch = ref<SwitchHandle>()

  const ask = (reason: AppendOrderChangeReason) => endAppendPop.value?.open(reason)

  function changeStore() {
    if (append.appendOrderId)
      ask(AppendOrderChangeReason.CHANGE_STORE)
    else
      storeSelect.value?.open()
  }

  /** Outside an append the switch has changed the mode itself. */
  function changeMode() {
    if (append.appendOrderId)
      ask(AppendOrderChangeReason.CHANGE_DELIVERY)
  }

  function goOn(reason: AppendOrderChangeReason) {
    if (reason === AppendOrderChangeReason.CHANGE_ADDRESS)
      location.value?.changeAddress()
    else
      deliverySwitch.value?.endAppendOrder()
  }

  return { endAppendPop, deliverySwitch, askAboutAddress: () => ask(AppendOrderChangeReason.CHANGE_ADDRESS), changeStore, changeMode, goOn }
}
