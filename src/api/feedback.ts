import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** A store that the complaint form offers. `mobile` is the store's phone number. */
export interface ComplaintStoreOption {
  store_id: string
  name: string
  mobile?: string
}

export interface ComplaintSubmission {
  /** Always empty, as is the category. */
  type: ''
  appeal_type: string
  /** When the order was made, in Unix seconds, or the time that the customer chose, as a text. */
  arrival_time: Numeric
  order_code: string
  store_name: string
  store_number: string
  contact_number: string
  images: string[]
  store_id: string
  describe: string
  category: ''
  customer_name: string
  order_id: string
}

/** A complaint or a suggestion, and what became of it. */
export interface FeedbackRecord extends Partial<Omit<ComplaintSubmission, 'appeal_type' | 'images'>> {
  appeal_type?: Numeric
  images?: string[] | null
  /** 1: a suggestion. */
  publish_type: Numeric
  /** 1: answered. */
  status: Numeric
  status_name: string
  /** A formatted date and time. */
  created_time: string
  /** The answer from customer service. */
  remark?: string | null
}

export const getComplaintStores = (options?: CallOptions) => requestClient.post<ComplaintStoreOption[] | null>('api/feedback/getstore/', undefined, options)

export const submitComplaint = (complaint: ComplaintSubmission) => requestClient.write('api/feedback/complain/', complaint)

export function getFeedbackList(page: number, count: number, options?: CallOptions) {
  return requestClient.post<FeedbackRecord[] | null>('api/feedback/index/', { page, count }, options)
}
