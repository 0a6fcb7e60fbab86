import type { PointsRank } from '@/api/points-shop'
import { themeColors } from '@/constants/theme'

/** A member level's colours; orange where there are no levels. */
export interface RankColors {
  /** For texts, icons and borders. */
  solidColor: string
  /** The background of buttons. */
  gradientColor: string
  /** The short bar under a chosen tab. */
  gradientTabColor: string
}

const ORANGE = themeColors.orange.orange10
const tabBar = (color: string) => `linear-gradient(270deg, transparent, ${color})`

export const PLAIN_COLORS: RankColors = { solidColor: ORANGE, gradientColor: themeColors.linearGradient.orange, gradientTabColor: tabBar(ORANGE) }

export function colorsOf(rank?: Pick<PointsRank, 'level_color' | 'level_color1'>): RankColors {
  if (!rank)
    return PLAIN_COLORS
  const from = rank.level_color?.trim() || '#FF974E'
  const to = rank.level_color1?.trim() || ORANGE
  return { solidColor: to, gradientColor: `linear-gradient(135deg, ${from}, ${to})`, gradientTabColor: tabBar(to) }
}

/** Returns the colour almost transparent, as the background of a marked element. */
export function tintOf(color: string) {
  const [, ...parts] = /^#(..)(..)(..)/.exec(color) ?? []
  return `rgba(${parts.length ? parts.map(part => Number.parseInt(part, 16)).join(',') : '255,122,69'},0.08)`
}
