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
 * For a page that makes one order. When the answer gets lost nobody knows whether there is an order, which may even be
 * paid: the customer is led to the list of orders, which tells, and the page makes no other.
 */
export function useOneOrder(orderType: OrderType) {
  const page = usePageMoves()
  let isUnclear = false

  /** `make` has to throw where an answer names no order. */
  return async function placeOnce<Answer>(make: () => Promise<Answer>) {
    const owner = getCustomer()
    // Then there is no order, for sure.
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
