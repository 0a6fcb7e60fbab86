import type { BalanceCard } from '@/api/card-records'
import { pageUrl } from '@/utils/page-options'

/** Returns the page with the records of the first balance card, where the money for reviews arrives. */
export function balanceRecordsPage(cards: Pick<BalanceCard, 'bind_id'>[] = []) {
  return pageUrl('/pages/subpackages/balance/records/index', { id: cards[0]?.bind_id, showBalance: true })
}
