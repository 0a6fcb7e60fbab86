import { onLoad, onUnload } from '@dcloudio/uni-app'
import { queueToast } from '@/constants/common'
import { CASHIER_TITLE } from '@/constants/payment'
import { useWebMessages } from '@/hooks/page/use-web-messages'
import { useWebPage } from '@/hooks/page/use-web-page'
import { isApp } from '@/platform/build'
import { isBankAddress } from '@/store/payment/bank-page'
import { paySuccessPage } from '@/store/payment/routes'
import { openPage, replacePage } from '@/utils/navigation'
import { refreshOrderLists } from '@/utils/order-events'

const textOf = (value: unknown) => String(value ?? '')

/** The bank's page, until it tells that the order is paid. */
export function useBankPage() {
  const { url } = useWebPage(isBankAddress)
  let hasClosed = false
  let hasPaid = false
  let isOrderBelow = false
  let showResult = () => {}

  onLoad(() => {
    uni.setNavigationBarTitle({ title: CASHIER_TITLE })
    isOrderBelow = /order-(?:list|detail)/.test(getCurrentPages().at(-2)?.route ?? '')
  })
  onUnload(() => {
    hasClosed = true
    showResult()
    // The bank may have the money although it told nothing.
    refreshOrderLists()
    // Who has ordered just now sees only an empty cart.
    if (url.value && !hasPaid && !isOrderBelow)
      queueToast('订单已创建')
  })

  const handlePostMessage = useWebMessages((message) => {
    if (message.type !== 'zhaospay')
      return
    hasPaid = true
    refreshOrderLists()
    const page = paySuccessPage({
      orderId: textOf(message.orderId),
      orderType: textOf(message.order_type),
      canAddOrder: textOf(message.is_add_order) === '1',
      isSplit: textOf(message.isChildrenOrder) === 'true',
      orderListTab: textOf(message.orderListTab),
    })
    if (isApp)
      return replacePage(page)
    // A mini program hears of it only when the customer leaves, shortly before or after the page has gone.
    showResult = () => void openPage(page)
    if (hasClosed)
      showResult()
  })

  const handleError = (event: unknown) => console.log('webview error', event)

  return { url, handlePostMessage, handleError }
}
