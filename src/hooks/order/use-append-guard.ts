import { ref } from 'vue'
import { AppendOrderChangeReason } from '@/constants/append-order'
import { queueToast } from '@/constants/common'
import { useAppendOrderStore } from '@/store/modules/append-order'

/** Where the customer can't be asked first, nothing changes during an append: says so, and returns whether it did. */
export function refuseDuringAppend() {
  const isHeld = Boolean(useAppendOrderStore().appendOrderId)
  if (isHeld)
    queueToast('追加订单状态中，不可切换门店或配送方式')
  return isHeld
}

/**
 * Another address, store, mode or time would end the append to a paid order: the customer is asked first.
 * The page holds one `<EndAppendTipPop ref="endAppendPop" @confirm="goOn" />`.
 */
export function useAppendGuard() {
  const append = useAppendOrderStore()
  const endAppendPop = ref<{ open: (reason: AppendOrderChangeReason) => void }>()
  const deliverySwitch = ref<{ endAppendOrder: () => void }>()

  /** What the customer was asked about last. */
  let wanted = () => {}

  /** Makes the change at once, or when the append has ended for it. */
  function askFirst(reason: AppendOrderChangeReason, make: () => void) {
    if (!append.appendOrderId)
      return make()
    wanted = make
    endAppendPop.value?.open(reason)
  }

  const repeatSwitch = () => deliverySwitch.value?.endAppendOrder()

  /** For the switch's tap on a store: outside an append the page may have a choice of its own to open. */
  function changeStore(choose = () => {}) {
    askFirst(AppendOrderChangeReason.CHANGE_STORE, append.appendOrderId ? repeatSwitch : choose)
  }

  /** For the switch's other mode: outside an append it has changed it already. */
  function changeMode() {
    if (append.appendOrderId)
      askFirst(AppendOrderChangeReason.CHANGE_DELIVERY, repeatSwitch)
  }

  return { endAppendPop, deliverySwitch, askFirst, changeStore, changeMode, goOn: () => wanted() }
}
