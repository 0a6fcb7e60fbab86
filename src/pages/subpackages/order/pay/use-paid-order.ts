import { OrderKind, OrderListTab, OrderType } from '@/constants/order'
import { showOrderDetail, showOrderList } from '@/store/payment/routes'
import { toNumber } from '@/utils/numeric'
import { usePageOptions } from '@/utils/page-options'

const isListTab = (tab?: string) => Object.values<string | undefined>(OrderListTab).includes(tab)

/** The tab for an order that does not name one; some openers give its kind in place of its type. */
function tabOfType(orderType: string) {
  const type = toNumber(orderType)
  if (type === OrderType.NATIONWIDE_DELIVERY)
    return OrderListTab.NATIONWIDE
  return type === OrderType.PRE_SALE || type === OrderKind.PRE_SALE_GOODS ? OrderListTab.BOOK : OrderListTab.HOUR
}

/** The order whose payment has just ended, and the way to it. */
export function usePaidOrder() {
  const options = usePageOptions()

  function show(where: 'list' | 'detail', tab?: string) {
    const { orderId, orderType } = options
    if (orderId && orderType)
      where === 'list' ? showOrderList(tab) : showOrderDetail({ orderId, orderType })
  }

  const isSplit = () => options.isChildrenOrder === 'true'

  function viewPaid() {
    const { orderType = '', orderListTab } = options
    const wasSplitBefore = isListTab(orderListTab) && getCurrentPages().at(-2)?.route?.includes('pay/fail')
    show(isSplit() || wasSplitBefore ? 'list' : 'detail', isListTab(orderListTab) ? orderListTab : tabOfType(orderType))
  }

  const viewUnpaid = () => show(isSplit() ? 'list' : 'detail', options.orderListTab)

  return { options, isSplit, viewPaid, viewUnpaid }
}
