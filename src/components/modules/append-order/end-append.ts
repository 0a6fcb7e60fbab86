import { useAppendOrderStore } from '@/store/modules/append-order'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { splitSeconds } from '@/utils/time-left'

/**
 * Stops adding goods to an order, by default the one that this phone adds to. Calls `leadOn` once the append is over,
 * unless the customer has logged out meanwhile.
 */
export async function endAppend(leadOn: () => void, orderId?: string) {
  const store = useAppendOrderStore()
  const isWanted = stillWanted(getCustomer)
  const isOwn = !orderId || orderId === store.appendOrderId
  try {
    await store.endAppendOrder({ orderId })
  }
  catch (error) {
    console.error('结束追加失败:', error)
    if (!isOwn)
      return
    // The append may be over nevertheless: the answer may have got lost, or the append had ended before, and the
    // services refuse to end it twice.
    await store.getAppendGoods().catch(console.error)
    if (store.appendOrderId)
      return
  }
  if (isWanted())
    leadOn()
}

/** Returns how much later the order arrives if the append ends now, in minutes. */
export const delayAfter = (secondsLeft: number) => 10 - splitSeconds(secondsLeft).minute
