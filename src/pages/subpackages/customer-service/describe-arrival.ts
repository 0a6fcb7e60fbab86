import type { Numeric } from '@/utils/numeric'
import { formatDateTime } from '@/utils/format'
import { isSet } from '@/utils/numeric'

/** When the customer bought: an order knows it in Unix seconds, the customer told it in words. */
export function describeArrival(time: Numeric) {
  if (!isSet(time))
    return ''
  return /^\d+$/.test(String(time)) ? formatDateTime(time) : String(time)
}
