import type { Numeric } from '@/utils/numeric'
import { formatDateTime } from '@/utils/format'
import { isSet } from '@/utils/numeric'

/** Returns the time of purchase as a text. An order contains it in Unix seconds, the customer's choice is a text. */
export function describeArrival(time: Numeric) {
  if (!isSet(time))
    return ''
  return /^\d+$/.test(String(time)) ? formatDateTime(time) : String(time)
}
