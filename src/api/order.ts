import type { InStoreOrder } from './in-store-records'
import type { ExpressParcel, OrderDetail, OrderListItem, OrderLogEntry, RiderInfo } from './order-records'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { toNumber, withNumbers } from '@/utils/numeric'
import { listOf, recordOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export async function getOrderList(body: object, options?: CallOptions) {
  const orders = listOf(await requestClient.post<OrderListItem[] | null>('apiv1/order/lists/', body, options))
  return orders.map(order => ({ ...order, type: toNumber(order.type) }))
}

export async function getOrderDetail(body: object, options?: CallOptions) {
  const order = recordOf(await requestClient.post<OrderDetail | null>('/api/order/detail', body, options))
  return order && withNumbers(withLists(order, 'refund_list'), 'type', 'order_type', 'delivery_type')
}

export const deleteOrder = (body: object) => requestClient.write<null>('api/order/delete', body)

export const cancelOrder = (body: object, options?: CallOptions) => requestClient.write<null>('api/order/cancel', body, options)

export const orderAgain = <Answer>(body: object) => requestClient.post<Answer>('api/order/again', body)

export async function getDriverInfo(body: object, options?: CallOptions) {
  return recordOf(await requestClient.post<RiderInfo | null>('api/order/getdriverinfo', body, options))
}

export const getCancelGoods = async (body: object) => listOf(await requestClient.post<{ pic_url: string }[] | null>('api/order/getcancelgoods', body))

export const completeOrder = (body: object) => requestClient.write<null>('api/order/complete', body)

/** Deletes one of the notes from earlier orders, which the order page offers again. */
export const deleteOrderMemo = (id: Numeric) => requestClient.write<null>('api/usermemo/delete', { id })

interface StartAppendBody {
  order_id: string
  store_id: string
  delivery_type: DeliveryType
  /** The chosen delivery period. Empty for delivery at once, and if `is_sync` is set. */
  advance_time: string
  /** The added goods are delivered in the order's own period. */
  is_sync: boolean
}

/**
 * Starts adding goods to an order that is already paid. The caller has to show refusals itself, because one of them
 * becomes a question to the customer.
 */
export function startAppendOrder(body: StartAppendBody) {
  return requestClient.write<null>('api/order/addorder', body, { showError: false, tellNoAnswer: true })
}

export interface AppendedGoods {
  goods_id: string
  pic_url: string
}

export interface AppendAnswer {
  /** Until when the customer can add goods to an order, in Unix seconds; missing or 0 if there is no such order. */
  deadline?: number
  goods: AppendedGoods[]
  /** The period in which the order is delivered. */
  advance_time?: string | null
}

export async function getAppendedGoods(company_id: Numeric): Promise<AppendAnswer> {
  const answer = await requestClient.post<AppendAnswer | null>('apiv1/cart/addordergoods', { company_id }, { tellNoAnswer: false })
  return withNumbers(withLists(answer, 'goods'), 'deadline')
}

export function endAppend(order_id: string, options?: CallOptions) {
  return requestClient.write('api/order/canceladdorder', { order_id, is_end: '0' }, options)
}

export async function getParcels(order_id: string, options?: CallOptions) {
  return listOf(await requestClient.post<ExpressParcel[] | null>('api/order/deliveryexpress', { order_id }, options))
}

/** Adds a purchase in a store to the member's orders. The numbers of its receipt and till identify it. */
export const bindOrder = (body: { flow_no: string, terminal_id: string }) => requestClient.write<null>('api/order/bindorder', body)

export async function getOrderLog(order_id: Numeric, order_type: number, options?: CallOptions) {
  return listOf(await requestClient.post<OrderLogEntry[] | null>('api/order/orderlog', { order_id, order_type }, options))
}

/** Loads a purchase at a till. The path is the same as in `getOrderDetail`, but the answer has other fields. */
export async function getInStoreOrder(body: object, options?: CallOptions) {
  return recordOf(await requestClient.post<InStoreOrder | null>('/api/order/detail', body, options))
}
