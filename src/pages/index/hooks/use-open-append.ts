import { watch } from 'vue'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { getCustomer } from '@/store/shopping-context'

/** Seconds for which goods can be added, until the service says more. */
const WINDOW = 599

/** Takes up an append that the customer began elsewhere. */
export function useOpenAppend(getOrderId: () => string | null | undefined) {
  const append = useAppendOrderStore()
  /** A home that is kept from before the append's end still names it. */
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
