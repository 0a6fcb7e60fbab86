import { ref } from 'vue'
import { AppendOrderChangeReason } from '@/constants/append-order'
import { queueToast } from '@/constants/common'
import { useAppendOrderStore } from '@/store/modules/append-order'

/** For places that can't ask the customer: during an append, refuses the change with a toast and returns true. */
export function refuseDuringAppend() {
  const isHeld = Boolean(useAppendOrderStore().appendOrderId)
  if (isHeld)
    queueToast('追加订单状态中，不可切换门店或配送方式')
  return isHeld
}

/**
 * Asks the customer before a change of the address, the store, the delivery type or the time, because that would end
 * the append to a paid order. The page has to contain one `<EndAppendTipPop ref="endAppendPop" @confirm="goOn" />`.
 */
export function useAppendGuard() {
  const append = useAppendOrderStore()
  const endAppendPop = ref<{ open: (reason: AppendOrderChangeReason) => void }>()
  const deliverySwitch = ref<{ endAppendOrder: () => void }>()

  /** The change about which the customer was asked last. */
  let wanted = () => {}

  /** Makes the change at once if there is no append. Otherwise, the customer first has to agree to end the append. */
  function askFirst(reason: AppendOrderChangeReason, make: () => void) {
    if (!append.appendOrderId)
      return make()
    wanted = make
    endAppendPop.value?.open(reason)
  }

  const repeatSwitch = () => deliverySwitch.value?.endAppendOrder()

  /** Handles a tap on the store in the `deliverySwitch`. Without an append, the page's own `choose` is called. */
  function changeStore(choose = () => {}) {
    askFirst(AppendOrderChangeReason.CHANGE_STORE, append.appendOrderId ? repeatSwitch : choose)
  }

  /** Handles a tap on another mode in the `deliverySwitch`, which has already changed it if there is no append. */
  function changeMode() {
    if (append.appendOrderId)
      askFirst(AppendOrderChangeReason.CHANGE_DELIVERY, repeatSwitch)
  }

  return { endAppendPop, deliverySwitch, askFirst, changeStore, changeMode, goOn: () => wanted() }
}
