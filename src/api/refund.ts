import type { RefundAddBody, RefundInfo, RefundInfoAnswer, RefundTab } from './refund-records'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export const addRefund = (body: RefundAddBody) => requestClient.write<null>('api/refund/add/', body)

interface RefundListBody {
  page: number
  count: number
  status_select: RefundTab
  type: 1
}

export function getRefundList(body: RefundListBody, options?: CallOptions) {
  return requestClient.post<RefundInfo[] | null>('api/refund/lists/', body, options)
}

/** Without a `refund_id` the newest request of the order comes first. */
export function getRefundInfo(body: { order_id: string, order_type: string, refund_id: string }, options?: CallOptions) {
  return requestClient.post<RefundInfoAnswer>('apiv1/refund/info/', body, options)
}
