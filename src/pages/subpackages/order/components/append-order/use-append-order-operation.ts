import { ref } from 'vue'

/** The order pages' popups around an append, as the page binds them. */
export interface FirstOperation {
  openAppendPop: () => void
  openEndAppendPop: () => void
}

/** Opens the popup that comes before adding goods to a paid order, or before ending that. */
export function useAppendOrderOperation() {
  /** The order chosen here; goods may still be being added to another. */
  const appendOrderId = ref('')
  const firstOperationRef = ref<FirstOperation>()
  const showFirstOperationPop = ref(false)

  /** The first time a guide comes up instead of the question. */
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
