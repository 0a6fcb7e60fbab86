import type { MemberRank } from '@/api/member'

/** A member level, compared with the member's own level. */
export interface MemberLevel extends MemberRank {
  isLower: boolean
  isHigher: boolean
}

/** Compares all levels with the member's own. If that is not among them, all count as higher. */
export function viewLevels(ranks: MemberRank[] = [], current?: Pick<MemberRank, 'rank_id'>) {
  const own = ranks.findIndex(({ rank_id }) => rank_id === current?.rank_id)
  const levels = ranks.map((rank, at): MemberLevel => ({ ...rank, isLower: at < own, isHigher: at > own }))
  return { levels, nextLevel: levels.find(({ isHigher }) => isHigher) }
}
