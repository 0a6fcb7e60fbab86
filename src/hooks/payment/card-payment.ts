import type { UsePayOptions } from './use-pay'
import { cardNewPay, cardNewPayRespond } from '@/api/gift-cards'
import { PayChannel, PayStatus } from '@/constants/payment'

/** The order type in the requests for gift-card payments. It is no `OrderType`. */
export const CARD_PAY_TYPE = 3

/** How an order of gift cards is paid. */
export const CARD_PAYMENT = {
  orderType: CARD_PAY_TYPE,
  payMethodCurrencyAllowlist: [PayChannel.WECHAT, PayChannel.ALIPAY],
  payFlow: 'electronic',
  fetchPayOrderInfo: ({ order_id, currency }) => cardNewPay({ order_id, currency: String(currency) }),
  async fetchPayResult(tradeNumber) {
    await cardNewPayRespond({ out_trade_no: tradeNumber })
    return { status: PayStatus.PAID }
  },
} satisfies UsePayOptions
