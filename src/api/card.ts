import type { CardOrderListItem, ElectronicCardOrderDetail } from './order-records'
import type { PayOrderInfo } from './payment'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** Every call of the gift-card shop takes these. */
export const cardServiceOptions = { apiService: 'card' } as const satisfies CallOptions

export function cardNewPay(body: { order_id: string, currency: string }) {
  return requestClient.post<PayOrderInfo>('api/order/newpay', body, cardServiceOptions)
}

/** Any answer but a refusal means that the order is paid. */
export function cardNewPayRespond(body: { out_trade_no: string }) {
  return requestClient.post<unknown>('api/order/newpayrespond/', body, { ...cardServiceOptions, showError: false, tellLoginLost: true })
}

interface CardOrderFields { order_id: Numeric }

export function getCardOrderDetail(body: CardOrderFields, options?: CallOptions) {
  return requestClient.post<ElectronicCardOrderDetail | null>('api/order/detail', body, { ...cardServiceOptions, ...options })
}

export function cancelCardOrder(body: CardOrderFields, options?: CallOptions) {
  return requestClient.write<unknown>('api/order/cancel', body, { ...cardServiceOptions, ...options })
}

export const deleteCardOrder = (body: CardOrderFields) => requestClient.write<unknown>('api/order/delete', body, cardServiceOptions)

/** The service answers the rows, or an object that holds them. */
export async function getCardOrderList(body: object, options?: CallOptions) {
  const answer = await requestClient.post<CardOrderListItem[] | { list?: CardOrderListItem[] } | null>('api/order/lists', body, { ...cardServiceOptions, ...options })
  const list = Array.isArray(answer) ? answer : answer?.list
  return Array.isArray(list) ? list : []
}
