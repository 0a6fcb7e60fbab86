import type { BalanceCard, OtherCard, StoredValueCard } from '@/api/card-records'
import { formatUnixTime } from '@/utils/format'
import { isSet } from '@/utils/numeric'

/** What a card's face shows of any kind of card. */
export type CardFace = Pick<StoredValueCard, 'bind_id'> & Partial<StoredValueCard & OtherCard & BalanceCard>

const HANDED_BACK = -11

/** The picture that says why a card can't be used. */
export function stampOf({ error, state }: CardFace) {
  if (error === '已过期')
    return 'card_expired'
  return error === '非使用中' && Number(state) === HANDED_BACK ? 'card_back' : 'card_invalid'
}

/** From when to when another shop's card can be used; empty when it doesn't tell both. */
export function describeValidity({ start_time, end_time }: CardFace) {
  if (!isSet(start_time) || !isSet(end_time))
    return ''
  const days = [start_time, end_time].map(time => formatUnixTime(time, 'yyyy.MM.dd'))
  return days.every(Boolean) ? days.join('-') : ''
}
