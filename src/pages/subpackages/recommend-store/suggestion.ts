import type { Place } from './use-place'
import type { OpenStoreSuggestion } from '@/api/open-store'
import { MOBILE_PATTERN } from '@/utils/format'

/** What the customer types. */
export interface SuggestionWords {
  desc: string
  contact: string
  mobile: string
}

/** Returns a text about what is missing or wrong in a recommendation; empty if it can be sent. */
export function findFault({ mobile }: SuggestionWords, { title }: Place, reason: string) {
  if (!mobile)
    return '请填写联系电话'
  if (!title)
    return '请选择推荐地点'
  if (!reason)
    return '请填选择推荐理由'
  return MOBILE_PATTERN.test(mobile) ? '' : '联系电话格式不对请重新输入'
}

export function composeSuggestion(words: SuggestionWords, { title, address, latitude, longitude }: Place, reason: string): Omit<OpenStoreSuggestion, 'pics'> {
  return { ...words, reason, district: title, address, latitude: String(latitude), longitude: String(longitude) }
}
