import { OrderKind, OrderListTab, OrderType } from '@/constants/order'
import { showOrderDetail, showOrderList } from '@/store/payment/routes'
import { toNumber } from '@/utils/numeric'
import { usePageOptions } from '@/utils/page-options'

const isListTab = (tab?: string) => Object.values<string | undefined>(OrderListTab).includes(tab)

/** Returns the tab for an order that names none. Some pages pass an `OrderKind` in place of the order's type. */
function tabOfType(orderType: string) {
  const type = toNumber(orderType)
  if (type === OrderType.NATIONWIDE_DELIVERY)
    return OrderListTab.NATIONWIDE
  return type === OrderType.PRE_SALE || type === OrderKind.PRE_SALE_GOODS ? OrderListTab.BOOK : OrderListTab.HOUR
}

/** For the pages that show a payment's result: opens the order or, if it was split, the order list. */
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
