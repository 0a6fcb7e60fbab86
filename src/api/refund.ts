import type { RefundAddBody, RefundInfo, RefundInfoAnswer, RefundTab } from './refund-records'
import type { CallOptions } from '@/utils/request/request'
import { listOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export const addRefund = (body: RefundAddBody) => requestClient.write<null>('api/refund/add/', body)

interface RefundListBody {
  page: number
  count: number
  status_select: RefundTab
  type: 1
}

const readRefunds = (refunds: RefundInfo[] | null) => listOf(refunds).map(refund => withLists(refund, 'refund_list', 'attachment_list'))

export async function getRefundList(body: RefundListBody, options?: CallOptions) {
  return readRefunds(await requestClient.post<RefundInfo[] | null>('api/refund/lists/', body, options))
}

/** Without a `refund_id` the newest request of the order comes first. */
export async function getRefundInfo(body: { order_id: string, order_type: string, refund_id: string }, options?: CallOptions) {
  const answer = withLists(await requestClient.post<RefundInfoAnswer | null>('apiv1/refund/info/', body, options), 'data')
  return { ...answer, data: readRefunds(answer.data) }
}
