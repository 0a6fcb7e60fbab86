import type { OpenStoreSuggestion } from '../../src/api/open-store'

/** A place where a customer would like a store. */
export interface StoreSuggestion extends Omit<OpenStoreSuggestion, 'pics'> {
  /** The addresses of uploaded photos, or the names of photos that the services draw. */
  pics: string[]
  /** Unix seconds. */
  at: number
}

export const REASONS = ['周边社区多，超市少', '上下班路上方便', '附近缺少新鲜蔬果', '希望有现做早餐', '老人买菜不便', '其他']

const PLACES = ['湖边花园', '软件园三期', '集美新城', '杏林湾营运中心', '翔安新城']
const WORDS = ['楼下走十分钟才有一家菜场，\n下雨天特别不方便。', '', '小区刚交付，住了两千多户。']
const DAY = 86_400

/** Suggestions by one member, enough for a second page of the list. */
export function seedSuggestions(mobile: string, now: number) {
  return Array.from({ length: 23 }, (_, at): StoreSuggestion => ({
    district: PLACES[at % PLACES.length],
    address: `厦门市${PLACES[at % PLACES.length]}`,
    latitude: '24.5',
    longitude: '118.1',
    reason: REASONS[at % REASONS.length],
    desc: WORDS[at % WORDS.length],
    contact: '',
    mobile,
    pics: at % 4 ? [] : ['house-with-garden', 'convenience-store'],
    at: now - (at + 1) * 9 * DAY,
  }))
}
