import type { PaidOrder } from './routes'
import type { PayOrderInfo } from '@/api/payment'
import { IS_IOS } from '@/constants/common'
import { replacePage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'

/** What the page of the web cashier is told of the payment, as JSON. */
export interface OuterPayInfo {
  outTradeNo: string
  orderId: string
  orderType: PaidOrder['orderType']
  canAddOrder: 0 | 1
  isChildrenOrder: boolean
  orderListTab: string
  hasPreSaleTake: boolean
}

/** Shows the web cashier in place of the page that pays. */
export async function openWebCashier({ out_trade_no, url }: PayOrderInfo, order: PaidOrder) {
  const payInfo: OuterPayInfo = {
    outTradeNo: out_trade_no,
    orderId: order.orderId,
    orderType: order.orderType,
    canAddOrder: order.canAddOrder ? 1 : 0,
    isChildrenOrder: order.isSplit ?? false,
    orderListTab: order.orderListTab ?? '',
    hasPreSaleTake: order.hasPreSaleTake ?? false,
  }
  const page = IS_IOS ? '/pages/common/webview' : '/pages/subpackages/order/pay/webview'
  if (!await replacePage(pageUrl(page, { url, pay_info: JSON.stringify(payInfo) })))
    throw new Error('支付页面无法打开')
}
