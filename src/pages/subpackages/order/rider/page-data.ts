import type { Numeric } from '@/utils/numeric'

/** What the rider's page is told of the order. */
export interface RiderPageData {
  order_id: string
  /** An `OrderKind`. */
  type?: Numeric
  pre_delivery_desc?: string
}

/** Links from outside may hold anything. */
export function readPageData(text?: string): RiderPageData {
  try {
    const data: Partial<RiderPageData> | null = JSON.parse(text || '{}')
    return { ...data, order_id: String(data?.order_id ?? '') }
  }
  catch {
    return { order_id: '' }
  }
}
