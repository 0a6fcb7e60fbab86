import type { ChangedLines } from '@/api/checkout'

/** The methods of `OrderNotices.vue`, which shows what the customer has to know before they order. */
export interface OrderNoticesHandle {
  /** Shows goods that have changed, or else those that can't be delivered to the address. Does nothing without any. */
  showChanges: (lines?: Partial<ChangedLines>) => void
  /** Says why the store takes no order. */
  showStoreStatus: (status?: { title?: string, tip?: string }) => void
  warnOfNextDay: () => void
}
