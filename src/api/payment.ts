import type { CallOptions } from '@/utils/request/request'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export interface PaymentMethodRecord {
  /** A `PayChannel`. */
  currency: string
  name: string
  /** URL of its icon. */
  logo: string
  tip?: string
}

/** What the app needs to start a payment. WeChat's own fields are passed on unchanged. */
export interface PayOrderInfo {
  /** The payment's number, with which the app requests its result. */
  out_trade_no: string
  /** Alipay's order text. */
  pay_info?: string
  /** The web cashier's address. */
  url?: string
  /** The app id of the partner's mini program, which opens the web cashier for ours. */
  wx_appid?: string
  [field: string]: unknown
}

export interface PayResult {
  /** A `PayStatus`. */
  status: string
}

export interface PayOrderBody {
  order_id: string
  /** A `PayChannel` as a number. */
  currency: number
  order_type: number
}

export interface PaymentMethodsBody {
  store_id?: string
  company_id?: string
  order_type: number
  mobile: string
}

export async function getPaymentMethods(body: PaymentMethodsBody, options?: CallOptions) {
  return listOf(await requestClient.post<PaymentMethodRecord[] | null>('apiv1/bank/list', body, options))
}

export const payOrder = (body: PayOrderBody) => requestClient.post<PayOrderInfo>('/api/order/pay', body)

export function getPayResult(tradeNumber: string) {
  return requestClient.post<PayResult | null>('/api/order/payrespond', { out_trade_no: tradeNumber }, { showError: false, tellLoginLost: true })
}
