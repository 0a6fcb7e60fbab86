import type { OrderType } from '@/constants/order'
import { getCustomer } from '@/store/shopping-context'
import { tellOrder } from '@/store/tell-order'
import { isNetworkAvailable } from '@/utils/network'
import { refreshOrderLists } from '@/utils/order-events'
import { pageUrl } from '@/utils/page-options'
import { isRefusal } from '@/utils/request/failure'
import { tellNoAnswer } from '@/utils/request/toasts'
import { usePageMoves } from '../page/use-page-moves'

/**
 * For a page that makes one order. If the answer gets lost, the order may exist, and may even be paid. So the page
 * makes no other one, and opens the list of orders, where the customer can see it.
 */
export function useOneOrder(orderType: OrderType) {
  const page = usePageMoves()
  let isUnclear = false

  /** `make` has to throw if the answer contains no order. */
  return async function placeOnce<Answer>(make: () => Promise<Answer>) {
    const owner = getCustomer()
    // Checked first, because without a network it is certain that no order is made.
    if (!await isNetworkAvailable()) {
      tellNoAnswer()
      throw new Error('没有网络')
    }
    try {
      if (isUnclear)
        throw new Error('上次下单没有结果')
      const answer = await make()
      refreshOrderLists()
      if (page.isClosed())
        tellOrder(owner)
      return answer
    }
    catch (error) {
      if (!isRefusal(error)) {
        isUnclear = true
        refreshOrderLists()
        if (page.isClosed())
          tellOrder(owner, '订单可能已创建')
        page.replaceBy(pageUrl('/pages/subpackages/order/order-list', { orderType }))
      }
      throw error
    }
  }
}
