import { watch } from 'vue'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { getCustomer } from '@/store/shopping-context'

/** How long goods can be added to the order, in seconds. Only assumed until the service sends the real end. */
const WINDOW = 599

/** Continues an append (adding goods to a paid order) that the customer began elsewhere. */
export function useOpenAppend(getOrderId: () => string | null | undefined) {
  const append = useAppendOrderStore()
  /** The order that the home data named last. Ignored from then on: old data still names it after the append's end. */
  let known = ''
  watch(getCustomer, () => known = '')
  watch(getOrderId, (orderId) => {
    if (!orderId || orderId === known)
      return
    known = orderId
    if (append.appendOrderId)
      return
    append.setAddOrderId(orderId)
    append.setEndAddOrderTimes(Math.floor(Date.now() / 1000) + WINDOW)
    append.getAppendGoods().catch(console.error)
  })
}
