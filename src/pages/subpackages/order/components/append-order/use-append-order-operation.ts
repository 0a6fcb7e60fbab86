import { ref } from 'vue'

/** The methods of `FirstOperation.vue`, which contains the popups for an append. */
export interface FirstOperation {
  openAppendPop: () => void
  openEndAppendPop: () => void
}

/** Opens the popups that ask the customer before an append (adding goods to a paid order) begins or ends. */
export function useAppendOrderOperation() {
  /** The order that the customer chose on this page. At the same time, an append to another order may be running. */
  const appendOrderId = ref('')
  const firstOperationRef = ref<FirstOperation>()
  const showFirstOperationPop = ref(false)

  /** Asks whether to begin the append. The first time, a guide is shown instead. */
  function checkBeforeAppend(orderId?: string) {
    if (orderId)
      appendOrderId.value = orderId
    if (uni.getStorageSync('hasShownAddOrderOperatePop'))
      firstOperationRef.value?.openAppendPop()
    else
      showFirstOperationPop.value = true
  }

  function endAppend() {
    firstOperationRef.value?.openEndAppendPop()
  }

  return { appendOrderId, firstOperationRef, showFirstOperationPop, checkBeforeAppend, endAppend }
}
