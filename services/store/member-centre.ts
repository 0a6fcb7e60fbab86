import type { MemberCenterInfo, MemberRank } from '../../src/api/member'
import type { CallContext, Calls } from '../core'
import { MemberStatus } from '../../src/constants/member'
import { fileUrl } from '../core'
import { usablePoints } from '../data/accounts'
import { benefitsOf } from '../data/benefits'
import { isoDay } from '../data/days'
import { hasAnswered, TASTE_QUESTIONS } from '../data/questionnaires'
import { PROGRAMME_CITIES, RANKS } from '../data/ranks'

export const memberCentreCalls: Calls = {
  'api/member/centerInfo': getMemberCentre,
}

const ENERGY_PAGE = '/pages/subpackages/member-benefits/energy-value/index'

/** The member's level; an empty answer where the programme does not run. */
function getMemberCentre({ city }: { city: string }, { headers, requireMember }: CallContext): MemberCenterInfo {
  const member = requireMember()
  if (!PROGRAMME_CITIES.includes(city))
    return {}
  const { rank, energy, levelEnds, name, mobile, avatar, birthday, gender } = member
  const levels = RANKS.map((_, level) => levelRecord(level, path => fileUrl(headers, path)))
  const next = RANKS[rank + 1]
  const target = levelEnds ? RANKS[rank] : next
  const missing = target ? target.energy - energy : 0
  return {
    member_status: rank === 0 ? MemberStatus.NON_MEMBER : next ? MemberStatus.NORMAL_MEMBER : MemberStatus.MAX_LEVEL_MEMBER,
    current_rank: { ...levels[rank], level_protect_expire_date: levelEnds },
    // Level 0 stands for customers who have not joined: a member never falls back to it.
    rank_list: rank ? levels.slice(1) : levels,
    progress: {
      current_energy: energy,
      target_energy: target?.energy ?? RANKS[rank].energy,
      progress_percent: target ? Math.min(100, Math.floor(energy / target.energy * 100)) : 100,
      level_protect_expire_date: levelEnds ? `${isoDay(new Date(levelEnds * 1000)).replaceAll('-', '.')}到期` : '',
    },
    growth_tip: {
      title: missing > 0 ? `再得${missing}元气值${levelEnds ? '保住' : '升级为'}${target.rank_name}` : '您已是最高等级',
      description: '多攒元气值，解锁更多权益',
      tip_desc: '元气值每天更新',
      link_text: '赚元气值',
      link_url: ENERGY_PAGE,
      benefit_desc: next ? `升级后享${benefitsOf(rank + 1).length}项权益` : `享${benefitsOf(rank).length}项权益`,
    },
    role: rank ? { role_name: '家庭大厨' } : null,
    member_info: { name, mobile, avatar, birthdays: birthday.slice(0, 4), birthday_checkout: birthday.slice(4), gender, cons_pref_ok: hasAnswered(member, TASTE_QUESTIONS) ? 1 : 0, score: member.score, valid_score: usablePoints(member) },
  }
}

function levelRecord(level: number, url: (path: string) => string): MemberRank {
  const { rank_id, rank_name, level_color, level_color1 } = RANKS[level]
  const picture = (name: string) => url(`qorapp/levels/${level}/${name}.png`)
  return {
    rank_id,
    rank_name,
    level_color,
    level_color1,
    bg_url: level ? picture('background') : '',
    card_url: picture('card'),
    center_info_url: level ? '' : picture('join'),
    member_badge: level ? picture('badge') : '',
    benefits_center_entry_img: level ? picture('benefits') : '',
    points_mall_entry_img: level ? picture('points') : '',
    icon_wait_pay: level ? picture('wait-pay') : '',
    icon_wait_receive: level ? picture('wait-receive') : '',
    icon_wait_comment: level ? picture('wait-comment') : '',
    icon_after_sale: level ? picture('after-sale') : '',
    icon_all_orders: level ? picture('all-orders') : '',
    benefit_list: benefitsOf(level).map(({ rule_id, group_id, group_type }) => ({ rule_icon: picture(`benefit-${rule_id}`), group_type, group_id, rule_id })),
  }
}
