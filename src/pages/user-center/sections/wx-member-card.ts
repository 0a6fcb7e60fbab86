import { getWxMemberCard } from '@/api/member-tab'
import { settings } from '@/constants/settings'
import { openWechatMiniProgram } from '@/platform/wechat'
import { useAddressStore } from '@/store/modules/address'
import { useUserStore } from '@/store/modules/user'
import { queryClient } from '@/utils/query-client'

/** How the services name the way to it. */
export const WX_MEMBER_CARD = '微信会员卡'

/** Lets WeChat put the chain's member card among the customer's cards. */
export async function openWxMemberCard() {
  const mobile = useUserStore().userInfo?.mobile
  if (!mobile)
    return
  const city = useAddressStore().deliveryAddress.city ?? ''
  try {
    const { create_card_appid, card_id } = await queryClient.fetchQuery({
      queryKey: ['/api/membercard/wxcard', { mobile, city }],
      queryFn: () => getWxMemberCard({ mobile, city }),
    })
    await openWechatMiniProgram({
      appId: settings.wechatCardMiniProgramId,
      path: 'pages/card_open/card_open',
      envVersion: 'release',
      extraData: { create_card_appid, card_id, activate_type: 'ACTIVATE_TYPE_NORMAL' },
    })
  }
  catch (error) {
    console.error(error)
  }
}
