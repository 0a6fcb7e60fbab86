import type { BenefitDetail, BenefitGroup } from '@/api/benefits'
import type { BenefitIcon, MemberRank } from '@/api/member'
import type { Numeric } from '@/utils/numeric'
import { BenefitGroupType } from '@/constants/member'

/** The gradient of a member level, for buttons and labels. Coloured texts have only the second colour. */
export interface LevelColors { from: string, to: string }

export function colorsOf(level?: Pick<MemberRank, 'level_color' | 'level_color1'>): LevelColors {
  return { from: level?.level_color || '#00A078', to: level?.level_color1 || '#005A46' }
}

export const gradientOf = ({ from, to }: LevelColors) => `linear-gradient(135deg, ${from} 0%, ${to} 100%)`

/** A section of the page with its own heading. */
export interface BenefitBlock {
  /** Also the id of the block's element, so that the page can scroll there. */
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

/** Returns the id of the block to which an icon leads. */
export function anchorOf({ group_type, group_id, rule_id }: BenefitIcon) {
  return Number(group_type) === BenefitGroupType.LEVEL_BENEFIT ? benefitAnchor(group_id, rule_id) : groupAnchor(group_id)
}

/** A group with a title becomes one block. The level's own benefits, and those of other groups, get a block each. */
export function blocksOf(groups: BenefitGroup[]): BenefitBlock[] {
  return groups.flatMap((group): BenefitBlock[] => {
    const { group_id: groupId, group_type: groupType, group_title, group_desc, benefit_detail } = group
    const isOfLevel = groupType === BenefitGroupType.LEVEL_BENEFIT
    if (!isOfLevel && group_title)
      return [{ id: groupAnchor(groupId), title: group_title, description: group_desc, groupId, groupType, detail: group, hasTab: true }]
    return benefit_detail.filter(({ title }) => title).map((benefit, at) => ({
      // The icon of a group leads to the group's id, so its first benefit has that.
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
