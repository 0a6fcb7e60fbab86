import { useAppendOrderStore } from '@/store/modules/append-order'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { splitSeconds } from '@/utils/time-left'

/** Ends the adding of goods to an order, by default the one that this phone adds to, and leads on once it is over. */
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
    // The append may be over all the same: the answer got lost, or it had ended before, which the service refuses to repeat.
    await store.getAppendGoods().catch(console.error)
    if (store.appendOrderId)
      return
  }
  if (isWanted())
    leadOn()
}

/** Minutes by which the order arrives later when the append ends now. */
export const delayAfter = (secondsLeft: number) => 10 - splitSeconds(secondsLeft).minute
