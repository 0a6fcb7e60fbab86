import type { Numeric } from '@/utils/numeric'

/** What the page with the rider's position needs to know about the order. It is handed over as JSON. */
export interface RiderPageData {
  order_id: string
  /** An `OrderKind`. */
  type?: Numeric
  pre_delivery_desc?: string
}

/** Reads the order from its JSON text. Never throws, because links from outside may contain anything. */
export function readPageData(text?: string): RiderPageData {
  try {
    const data: Partial<RiderPageData> | null = JSON.parse(text || '{}')
    return { ...data, order_id: String(data?.order_id ?? '') }
  }
  catch {
    return { order_id: '' }
  }
}
