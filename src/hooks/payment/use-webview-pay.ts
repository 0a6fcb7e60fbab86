import type { PaidOrder } from '@/store/payment/routes'
import type { OuterPayInfo } from '@/store/payment/web-cashier'
import { onLoad, onUnload } from '@dcloudio/uni-app'
import { getPayResult } from '@/api/payment'
import { queueToast } from '@/constants/common'
import { CASHIER_TITLE } from '@/constants/payment'
import { findPayOutcome } from '@/store/payment/result'
import { goPaySuccess, showOutcome } from '@/store/payment/routes'
import { readPayInfo } from '@/store/payment/web-cashier'
import { getCustomer, watchForOther } from '@/store/shopping-context'
import { getTopPage } from '@/utils/current-page'
import { stillWanted } from '@/utils/late-answers'
import { refreshOrderLists } from '@/utils/order-events'
import { usePageMoves } from '../page/use-page-moves'
import { useWebMessages } from '../page/use-web-messages'
import { useWebPage } from '../page/use-web-page'

/** A web page that may be the web cashier: then it tells that the order is paid, or the result is asked for when the customer leaves. */
export function useWebviewPay() {
  const { url, options } = useWebPage()
  const isForOther = watchForOther()
  const { whenOnTop } = usePageMoves()
  /** Held until the payment has led somewhere. */
  let payInfo: OuterPayInfo | undefined
  let pageBelow: unknown

  onLoad(() => {
    pageBelow = getCurrentPages().at(-2)
    if (!options.pay_info)
      return
    payInfo = readPayInfo(options.pay_info)
    if (!payInfo)
      return queueToast('支付信息异常')
    uni.setNavigationBarTitle({ title: CASHIER_TITLE })
  })

  const handlePostMessage = useWebMessages(({ type }) => {
    if (type !== 'outerPaySuccess')
      return console.warn('未匹配的postMessage类型:', type)
    whenOnTop(showSuccess)
  })

  function showSuccess() {
    // Only what the app itself sent to be paid: any site can post.
    const paid = takePayInfo()
    if (!paid)
      return
    refreshOrderLists()
    goPaySuccess(orderOf(paid))
  }

  function takePayInfo() {
    const taken = payInfo
    payInfo = undefined
    return taken
  }

  async function handlePayValidate() {
    const left = takePayInfo()
    // The login of another member closes the page too, and is told nothing of the order.
    if (!left || isForOther())
      return
    const isWanted = stillWanted(getCustomer)
    const outcome = await findPayOutcome(() => getPayResult(left.outTradeNo), { isWanted, waitsForPending: () => false })
    if (!isWanted())
      return
    if (outcome === 'paid')
      refreshOrderLists()
    // Who has gone on to another page is not called back.
    if (!pageBelow || getTopPage() === pageBelow)
      await showOutcome(outcome === 'pending' ? 'unpaid' : outcome, orderOf(left))
  }
  onUnload(handlePayValidate)

  const handleError = (event: unknown) => console.log('webview error', event)

  return { url, handlePostMessage, handleError }
}

function orderOf({ isChildrenOrder, canAddOrder, ...info }: OuterPayInfo): PaidOrder {
  return { ...info, isSplit: isChildrenOrder, canAddOrder: Boolean(canAddOrder) }
}
