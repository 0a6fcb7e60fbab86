import type { OrderDetail, OrderListItem, RiderInfo } from './order-records'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export function getOrderList(body: object, options?: CallOptions) {
  return requestClient.post<OrderListItem[] | null>('apiv1/order/lists/', body, options)
}

export function getOrderDetail(body: object, options?: CallOptions) {
  return requestClient.post<OrderDetail>('/api/order/detail', body, options)
}

export const deleteOrder = (body: object) => requestClient.post<null>('api/order/delete', body)

export const cancelOrder = (body: object, options?: CallOptions) => requestClient.post<null>('api/order/cancel', body, options)

export const orderAgain = <Answer>(body: object) => requestClient.post<Answer>('api/order/again', body)

export function getDriverInfo(body: object, options?: CallOptions) {
  return requestClient.post<RiderInfo | null>('api/order/getdriverinfo', body, options)
}

export const getCancelGoods = (body: object) => requestClient.post<{ pic_url: string }[] | null>('api/order/getcancelgoods', body)

export const completeOrder = (body: object) => requestClient.post<null>('api/order/complete', body)

/** Forgets one of the notes that the customer wrote on earlier orders. */
export const deleteOrderMemo = (id: Numeric) => requestClient.post<null>('api/usermemo/delete', { id })
