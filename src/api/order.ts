import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export const getOrderList = <Answer>(body: object) => requestClient.post<Answer>('apiv1/order/lists/', body)

export const getOrderDetail = <Answer>(body: object) => requestClient.post<Answer>('/api/order/detail', body)

export const deleteOrder = <Answer>(body: object) => requestClient.post<Answer>('api/order/delete', body)

export function cancelOrder<Answer>(body: object, options?: CallOptions) {
  return requestClient.post<Answer>('api/order/cancel', body, options)
}

export const orderAgain = <Answer>(body: object) => requestClient.post<Answer>('api/order/again', body)

export const getDriverInfo = <Answer>(body: object) => requestClient.post<Answer>('api/order/getdriverinfo', body)

export const getCancelGoods = <Answer>(body: object) => requestClient.post<Answer>('api/order/getcancelgoods', body)

export const completeOrder = <Answer>(body: object) => requestClient.post<Answer>('api/order/complete', body)

export const payOrder = <Answer>(body: object) => requestClient.post<Answer>('/api/order/pay', body)

export function getPayResult<Answer>(tradeNumber: string) {
  return requestClient.post<Answer>('/api/order/payrespond', { out_trade_no: tradeNumber }, { showError: false })
}
