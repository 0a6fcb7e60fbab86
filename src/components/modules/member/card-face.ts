import type { BalanceCard, OtherCard, StoredValueCard } from '@/api/card-records'
import { formatUnixTime } from '@/utils/format'
import { isSet } from '@/utils/numeric'

/** The fields that `BaseVeloraCard` can show, from all kinds of cards. */
export type CardFace = Pick<StoredValueCard, 'bind_id'> & Partial<StoredValueCard & OtherCard & BalanceCard>

const HANDED_BACK = -11

/** Returns the name of the picture that says why a card can't be used. */
export function stampOf({ error, state }: CardFace) {
  if (error === '已过期')
    return 'card_expired'
  return error === '非使用中' && Number(state) === HANDED_BACK ? 'card_back' : 'card_invalid'
}

/** Returns the period in which another shop's card can be used, or an empty text if its start or end is unknown. */
export function describeValidity({ start_time, end_time }: CardFace) {
  if (!isSet(start_time) || !isSet(end_time))
    return ''
  const days = [start_time, end_time].map(time => formatUnixTime(time, 'yyyy.MM.dd'))
  return days.every(Boolean) ? days.join('-') : ''
}
