import type { MemberCenterInfo } from '@/api/member'
import type { Numeric } from '@/utils/numeric'
import dayjs from 'dayjs'
import Decimal from 'decimal.js'
import { themeColors } from '@/constants/theme'
import { formatUnixTime } from '@/utils/format'
import { isSet, numberOr } from '@/utils/numeric'

const DAY = 86_400
const WARNED_DAYS_BEFORE = [6, 2, 0]

/** What can't be read warns of nothing. */
const readNumber = (value: Numeric) => new Decimal(numberOr(Number.NaN, value))

/** What a member has to be told before the level is lost for want of energy: with 6 and 2 days left, and on the last. */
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
/** A full phone keeps nothing. */
let unsaved = 0

/** One warning a day on this phone is enough, whoever uses it. */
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
