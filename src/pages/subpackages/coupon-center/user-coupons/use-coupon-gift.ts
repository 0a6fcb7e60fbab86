import type { UserCoupon } from '@/api/coupons'
import type { MiniProgramShareOptions } from '@/utils/wechat-share'
import { shallowRef } from 'vue'
import { shareCoupon } from '@/api/coupons'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'
import { shareMiniProgramToChat } from '@/utils/wechat-share'

/** Gives a coupon to a friend, who claims it through a WeChat card. */
export function useCouponGift(showWays: () => void) {
  const once = oneAtATime()
  const { getAbsences } = usePageMoves()
  /** The card for WeChat. Title, picture and link are set together, so that they always belong to the same coupon. */
  const card = shallowRef<MiniProgramShareOptions>()

  const offer = (coupon: UserCoupon) => once('offer', async () => {
    card.value = undefined
    const isWanted = stillWanted(getCustomer, getAbsences)
    try {
      const { share_token: shareToken } = await shareCoupon(coupon.coupon_id)
      if (!isWanted())
        return
      card.value = {
        title: coupon.share_link_title ?? '',
        imageUrl: coupon.share_link_image ?? '',
        path: pageUrl('/pages/subpackages/coupon-center/claim-coupon/index', { shareToken }),
      }
      showWays()
    }
    catch (error) {
      console.error(error)
    }
  })

  /** Tells whether WeChat took the card. */
  const send = () => once('send', async () => card.value && shareMiniProgramToChat(card.value))

  return { card, offer, send }
}
