import type { MemberRank } from '@/api/member'

/** A level as the member sees it from the own one. */
export interface MemberLevel extends MemberRank {
  isLower: boolean
  isHigher: boolean
}

/** For a member whose level isn't among them, all lie ahead. */
export function viewLevels(ranks: MemberRank[] = [], current?: Pick<MemberRank, 'rank_id'>) {
  const own = ranks.findIndex(({ rank_id }) => rank_id === current?.rank_id)
  const levels = ranks.map((rank, at): MemberLevel => ({ ...rank, isLower: at < own, isHigher: at > own }))
  return { levels, nextLevel: levels.find(({ isHigher }) => isHigher) }
}
