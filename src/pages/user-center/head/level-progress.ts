import type { MemberAssets } from '@/api/member-tab'
import { toNumber } from '@/utils/numeric'

/** How full the bar is at the top level, in percent. Not 100, because a higher level is announced. */
const TOP_LEVEL = 83

/** How much of the way to the next level is done, in percent. */
export function levelProgress({ history_amount, current_level_score, next_level_score }: MemberAssets = {}) {
  // Only at the top level, the service sends a text instead of a number.
  if (typeof next_level_score === 'string')
    return TOP_LEVEL
  const from = toNumber(current_level_score)
  const distance = toNumber(next_level_score) - from
  return distance > 0 ? Math.min(100, Math.max(0, (toNumber(history_amount) - from) / distance * 100)) : 0
}
