import type { CouponFlashWindow } from '@/api/coupons'
import { computed, onUnmounted, watch } from 'vue'
import { CouponClaimState } from '@/constants/coupons'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { useSecondsLeft } from '@/hooks/time/use-seconds-left'
import { toNumber } from '@/utils/numeric'
import { splitSeconds, twoDigits } from '@/utils/time-left'

const LONGEST_PAUSE = 60
/** When to ask the services before the opening, in seconds: if the phone's clock is behind, it may be open already. */
const EARLY_QUESTIONS = [10, 5]

/**
 * Counts down to the opening of the window, then to its end. Because the phone's clock may be wrong, `reload` is called
 * twice shortly before the opening, and again and again after each countdown, ever more slowly, until the services
 * answer the new state.
 */
export function useFlashWindow(getWindow: () => CouponFlashWindow | undefined, reload: () => unknown) {
  const isPageShown = usePageShown()

  const end = computed(() => {
    const { coupon_status, apply_start_time, apply_end_time } = getWindow() ?? {}
    if (coupon_status === CouponClaimState.NOT_STARTED)
      return toNumber(apply_start_time)
    return coupon_status === CouponClaimState.CLAIMING ? toNumber(apply_end_time) : 0
  })
  const { secondsLeft, isOver } = useSecondsLeft(() => end.value)

  const earlyQuestions = computed(() => getWindow()?.coupon_status === CouponClaimState.NOT_STARTED
    ? EARLY_QUESTIONS.filter(seconds => secondsLeft.value <= seconds).length
    : 0)
  watch([end, earlyQuestions], ([end, due], [endBefore, asked]) => {
    // If `end` has changed, an answer has just come, and there is no need to ask again.
    if (end === endBefore && due > asked && !isOver.value)
      reload()
  })

  let timer: ReturnType<typeof setTimeout> | undefined

  function askAgain(pause: number) {
    reload()
    timer = setTimeout(askAgain, pause * 1000, Math.min(pause * 2, LONGEST_PAUSE))
  }

  watch(() => isOver.value && isPageShown.value && end.value, (isDue) => {
    clearTimeout(timer)
    if (isDue)
      askAgain(2)
  }, { immediate: true })
  onUnmounted(() => clearTimeout(timer))

  /** In hours, minutes and seconds. There can be more than 24 hours. */
  const timeLeft = computed(() => {
    if (!end.value)
      return ''
    const { minute, second } = splitSeconds(secondsLeft.value)
    return [Math.floor(secondsLeft.value / 3600), twoDigits(minute), twoDigits(second)].join(':')
  })

  return { timeLeft }
}
