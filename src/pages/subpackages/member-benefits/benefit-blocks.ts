import type { BenefitDetail, BenefitGroup } from '@/api/benefits'
import type { BenefitIcon, MemberRank } from '@/api/member'
import type { Numeric } from '@/utils/numeric'
import { BenefitGroupType } from '@/constants/member'

/** A level's gradient, as buttons and chips have it; words have the second colour. */
export interface LevelColors { from: string, to: string }

export function colorsOf(level?: Pick<MemberRank, 'level_color' | 'level_color1'>): LevelColors {
  return { from: level?.level_color || '#00A078', to: level?.level_color1 || '#005A46' }
}

export const gradientOf = ({ from, to }: LevelColors) => `linear-gradient(135deg, ${from} 0%, ${to} 100%)`

/** A stretch of the page with a heading of its own. */
export interface BenefitBlock {
  /** Also of its element. */
  id: string
  title: string
  description: string
  groupId: Numeric
  groupType: BenefitGroupType
  /** All of a group, or one benefit. */
  detail: BenefitGroup | BenefitDetail
  hasTab: boolean
}

const groupAnchor = (groupId: Numeric) => `g${groupId}`
const benefitAnchor = (groupId: Numeric, ruleId: Numeric) => `g${groupId}r${ruleId}`

/** Where an icon leads. */
export function anchorOf({ group_type, group_id, rule_id }: BenefitIcon) {
  return Number(group_type) === BenefitGroupType.LEVEL_BENEFIT ? benefitAnchor(group_id, rule_id) : groupAnchor(group_id)
}

/** A group with a title is shown as one; benefits of the level, and those of a group without a title, each for itself. */
export function blocksOf(groups: BenefitGroup[]): BenefitBlock[] {
  return groups.flatMap((group): BenefitBlock[] => {
    const { group_id: groupId, group_type: groupType, group_title, group_desc, benefit_detail } = group
    const isOfLevel = groupType === BenefitGroupType.LEVEL_BENEFIT
    if (!isOfLevel && group_title)
      return [{ id: groupAnchor(groupId), title: group_title, description: group_desc, groupId, groupType, detail: group, hasTab: true }]
    return benefit_detail.filter(({ title }) => title).map((benefit, at) => ({
      // The icon of a group leads to its first benefit.
      id: isOfLevel || at ? benefitAnchor(groupId, benefit.rule_id) : groupAnchor(groupId),
      title: benefit.title,
      description: benefit.desc,
      groupId,
      groupType,
      detail: benefit,
      hasTab: isOfLevel,
    }))
  })
}
