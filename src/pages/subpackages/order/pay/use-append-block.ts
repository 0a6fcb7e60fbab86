import { ref } from 'vue'
import { useAppendOrderOperation } from '@/pages/subpackages/order/components/append-order/use-append-order-operation'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { usePermissionStore } from '@/store/modules/permission'

/** Lets the customer add goods to the order that was just paid, until the append fails or ends. */
export function useAppendBlock(getOrderId: () => string) {
  const canAppend = ref(false)
  const { firstOperationRef, showFirstOperationPop, checkBeforeAppend } = useAppendOrderOperation()

  function appendMore() {
    if (useAppendOrderStore().appendOrderId)
      uni.switchTab({ url: '/pages/products/index' })
    else
      checkBeforeAppend(getOrderId())
  }

  function giveUpAppend() {
    canAppend.value = false
    usePermissionStore().updateNotificationEnabled()
  }

  return { canAppend, firstOperationRef, showFirstOperationPop, appendMore, giveUpAppend }
}
