import type { MemberRank } from '@/api/member'
import { themeColors } from '@/constants/theme'

/** The colours of the member's card, and what it is called. */
export interface MemberCodeTheme {
  backgroundFrom: string
  backgroundTo: string
  content?: string
}

interface Customer { isLogin: boolean, isMember: boolean, rank?: MemberRank }

export function themeOf({ isLogin, isMember, rank }: Customer): MemberCodeTheme {
  if (!isLogin)
    return { backgroundFrom: '#A4B4C2', backgroundTo: '#616C75' }
  if (!isMember)
    return { backgroundFrom: '#88D4C1', backgroundTo: '#119A76', content: '禾岚用户' }
  return {
    backgroundFrom: rank?.level_color || '#00A078',
    backgroundTo: rank?.level_color1 || themeColors.brand.brand10,
    content: rank?.rank_name || '会员',
  }
}
