import type { ChangedLines } from '@/api/checkout'

/** What the page has to tell before an order, as `OrderNotices.vue` shows it. */
export interface OrderNoticesHandle {
  /** Goods that changed, or that the address is out of reach of; nothing when there are none. */
  showChanges: (lines?: Partial<ChangedLines>) => void
  /** Why the store takes no order. */
  showStoreStatus: (status?: { title?: string, tip?: string }) => void
  warnOfNextDay: () => void
}
