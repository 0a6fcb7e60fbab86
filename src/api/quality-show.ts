import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export interface QualityShowContent {
  qc_records?: QualityTestRecord[] | null
  /** In this order: the banner, the picture at the end of the page, one that is not shown, the story. */
  images?: string[] | null
  videos?: string[] | null
}

/** A goods that was tested on its way to the stores. */
export interface QualityTestRecord {
  /** Already formatted for the customer. */
  check_date: string
  goods_name: string
}

export function getQualityShow(options?: CallOptions) {
  return requestClient.post<QualityShowContent | null>('api/foodquicktestingrecord/generalwarehouse/', undefined, options)
}
