import { useAppendOrderStore } from '@/store/modules/append-order'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { splitSeconds } from '@/utils/time-left'

/** Ends the adding of goods to an order, by default the one that this phone adds to, and leads on unless that failed. */
export async function endAppend(leadOn: () => void, orderId?: string) {
  const isWanted = stillWanted(getCustomer)
  try {
    await useAppendOrderStore().endAppendOrder({ orderId })
  }
  catch (error) {
    return console.error('结束追加失败:', error)
  }
  if (isWanted())
    leadOn()
}

/** Minutes by which the order arrives later when the append ends now. */
export const delayAfter = (secondsLeft: number) => 10 - splitSeconds(secondsLeft).minute
