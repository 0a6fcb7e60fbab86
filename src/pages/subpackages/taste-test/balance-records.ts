import type { BalanceCard } from '@/api/card-records'
import { pageUrl } from '@/utils/page-options'

/** Where the try money shows: the records of the first part of the balance. */
export function balanceRecordsPage(cards: Pick<BalanceCard, 'bind_id'>[] = []) {
  return pageUrl('/pages/subpackages/balance/records/index', { id: cards[0]?.bind_id, showBalance: true })
}
