import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export interface QualityShowContent {
  qc_records?: QualityTestRecord[] | null
  /** Each has its own place on the page: the banner, the end, none, the story. */
  images?: string[] | null
  videos?: string[] | null
}

/** A goods that was tested on its way to the stores. */
export interface QualityTestRecord {
  /** As it is shown. */
  check_date: string
  goods_name: string
}

export function getQualityShow(options?: CallOptions) {
  return requestClient.post<QualityShowContent | null>('api/foodquicktestingrecord/generalwarehouse/', undefined, options)
}
