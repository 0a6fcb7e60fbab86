import type { AssistCoupon } from '@/api/boost'
import { delay } from 'es-toolkit'
import { computed, shallowReactive, watch } from 'vue'
import { startAssist } from '@/api/boost'
import { AssistStatus, CouponButtonState, ENDING_TIME } from '@/constants/assist'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { navigate } from '@/store/navigate'
import { trackEvent } from '@/store/track-event'
import { oneAtATime } from '@/utils/one-at-a-time'
import { invitePage } from '../links'

const TAP_PAUSE = 1000

export interface ActivityListSettings {
  list?: AssistCoupon[]
  moduleName?: string
  reload?: () => Promise<unknown>
}

/** The key of a list entry. The offer's id is not enough, because an offer can have several invitations. */
export const keyOf = ({ boost_id, boost_invite_id }: AssistCoupon) => [boost_id, boost_invite_id].join('-')

/** A list of offers to invite friends for, and of invitations. A tap opens the invitation, or starts a new one. */
export function useActivityList(settings: ActivityListSettings) {
  const { companyId } = useStoreInfo()
  const { open, whenOnTop } = usePageMoves()
  const once = oneAtATime()

  /** The offers whose time has run out since the last answer. */
  const ended = shallowReactive(new Set<string>())
  watch(() => settings.list, () => ended.clear())

  const offers = computed(() => (settings.list ?? []).map((coupon) => {
    if (!ended.has(keyOf(coupon)))
      return coupon
    return coupon.status === undefined ? { ...coupon, coupon_btn: CouponButtonState.AVAILABLE } : { ...coupon, status: AssistStatus.FAILED }
  }))

  function end(coupon: AssistCoupon) {
    const key = keyOf(coupon)
    if (ended.has(key))
      return
    ended.add(key)
    whenOnTop(async () => {
      await settings.reload?.()
      // From now on, the new answer counts: if the phone's clock is ahead, the offer may not be over yet.
      if (settings.reload)
        ended.delete(key)
    }, { after: ENDING_TIME })
  }

  function enter(coupon: AssistCoupon) {
    const { boost_id, boost_coupon_id, coupon_name, boost_invite_id, coupon_btn, status } = coupon
    trackEvent('mp_zava_boost_clk', { module_name: settings.moduleName, function_id: boost_id, function_name: coupon_name })
    if (boost_invite_id && (coupon_btn === CouponButtonState.ASSISTING || status !== undefined))
      return navigate({ path: invitePage(boost_invite_id) })
    return once('start', async () => {
      try {
        const invite = await startAssist({ boost_id, boost_coupon_id, company_id: companyId.value })
        open(invitePage(invite.boost_invite_id))
      }
      catch (error) {
        console.error(error)
        // The invitation may have begun although the answer was lost.
        settings.reload?.()
      }
      await delay(TAP_PAUSE)
    })
  }

  return { offers, enter, end }
}
