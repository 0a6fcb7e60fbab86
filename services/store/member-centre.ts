import type { CallContext, Calls } from '../core'
import { PROGRAMME_CITIES, RANKS } from '../data/ranks'

export const memberCentreCalls: Calls = {
  'api/member/centerInfo': getMemberCentre,
}

/** The member's level; an empty answer where the programme does not run. */
function getMemberCentre({ city }: { city: string }, { requireMember }: CallContext) {
  const { rank, energy, name, mobile, avatar, birthday, gender } = requireMember()
  if (!PROGRAMME_CITIES.includes(city))
    return {}
  const current = RANKS[rank]
  const next = RANKS[rank + 1]
  const ranks = RANKS.map(({ energy: _, ...level }) => ({ ...level, bg_url: '', card_url: '', member_badge: '', benefit_list: [] }))
  return {
    member_status: rank === 0 ? 'non_member' : next ? 'normal_member' : 'max_level_member',
    current_rank: { ...ranks[rank], level_protect_expire_date: 0 },
    rank_list: ranks,
    progress: {
      current_energy: energy,
      target_energy: next?.energy ?? current.energy,
      progress_percent: next ? Math.floor(energy / next.energy * 100) : 100,
      level_protect_expire_date: '',
    },
    growth_tip: { title: next ? `再得${next.energy - energy}能量值升级为${next.rank_name}` : '您已是最高等级', description: '', tip_desc: '', link_text: '', link_url: '', benefit_desc: '' },
    member_info: { name, mobile, avatar, birthdays: birthday, gender, cons_pref_ok: 0 },
  }
}
