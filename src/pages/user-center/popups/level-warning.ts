import type { MemberCenterInfo } from '@/api/member'
import type { Numeric } from '@/utils/numeric'
import dayjs from 'dayjs'
import Decimal from 'decimal.js'
import { themeColors } from '@/constants/theme'
import { formatUnixTime } from '@/utils/format'
import { isSet, numberOr } from '@/utils/numeric'

const DAY = 86_400
const WARNED_DAYS_BEFORE = [6, 2, 0]

/** Returns NaN for a text that is no number. The member is not warned in that case. */
const readNumber = (value: Numeric) => new Decimal(numberOr(Number.NaN, value))

/**
 * Returns a warning for a member who lacks the energy to keep their level. They get it with 6 and with 2 days left, and
 * on the last day.
 */
export function describeLevelWarning({ current_rank, rank_list, progress }: MemberCenterInfo, now = Date.now()) {
  const isLowest = rank_list?.[0]?.rank_id === current_rank?.rank_id
  const ends = current_rank?.level_protect_expire_date
  if (isLowest || !isSet(ends) || !progress)
    return
  const secondsLeft = Number(ends) - now / 1000
  const missing = readNumber(progress.target_energy).sub(readNumber(progress.current_energy))
  if (secondsLeft <= 0 || !WARNED_DAYS_BEFORE.includes(Math.floor(secondsLeft / DAY)) || !missing.gt(0))
    return

  const changes = formatUnixTime(Number(ends) + DAY, 'M月d日')
  const energy = `<span style="display:inline-block;color:${themeColors.brand.brand10}">${missing}元气值</span>`
  return {
    title: '等级保护期即将结束',
    richTxt: `会员等级将在${changes}更新，还差${energy}即可维持，快来获取元气值吧！`,
    confirmTxt: '获取元气值',
  }
}

const WARNED_AT_KEY = 'expire_pop_timestamp'
/** When the last warning was shown, if that could not be saved because the phone's storage is full. */
let unsaved = 0

/** Whether this phone has shown a warning today, even to another member. One a day is enough. */
export function wasWarnedToday() {
  try {
    const warnedAt = unsaved || Number(uni.getStorageSync(WARNED_AT_KEY))
    return warnedAt > 0 && dayjs(warnedAt).isSame(dayjs(), 'day')
  }
  catch (error) {
    console.error(error)
    return false
  }
}

export function rememberWarning() {
  const now = Date.now()
  try {
    uni.setStorageSync(WARNED_AT_KEY, now)
    unsaved = 0
  }
  catch (error) {
    console.error(error)
    unsaved = now
  }
}
