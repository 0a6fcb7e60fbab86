import { getWxMemberCard } from '@/api/member-tab'
import { settings } from '@/constants/settings'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useAddressStore } from '@/store/modules/address'
import { useUserStore } from '@/store/modules/user'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'

/** How the services name the way to it. */
export const WX_MEMBER_CARD = '微信会员卡'

/** Mini program only: lets WeChat put the chain's member card among the customer's cards. */
export function useWxMemberCard() {
  const { getAbsences } = usePageMoves()
  const once = oneAtATime()

  return () => once('card', async () => {
    const mobile = useUserStore().userInfo?.mobile
    if (!mobile)
      return
    const isWanted = stillWanted(getAbsences)
    try {
      const { create_card_appid, card_id } = await getWxMemberCard({ mobile, city: useAddressStore().deliveryAddress.city ?? '' })
      if (!isWanted())
        return
      await uni.navigateToMiniProgram({
        appId: settings.wechatCardMiniProgramId,
        path: 'pages/card_open/card_open',
        envVersion: 'release',
        extraData: { create_card_appid, card_id, activate_type: 'ACTIVATE_TYPE_NORMAL' },
      })
    }
    catch (error) {
      console.error(error)
    }
  })
}
