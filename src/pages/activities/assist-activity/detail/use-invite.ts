import type { AssistInviteDetail } from '@/api/boost'
import { onPullDownRefresh, onShow } from '@dcloudio/uni-app'
import { storeToRefs } from 'pinia'
import { computed, watch } from 'vue'
import { AssistStatus, BoostType } from '@/constants/assist'
import { queueToast } from '@/constants/common'
import { useAssistActivity } from '@/hooks/member/use-assist-activity'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { isApp } from '@/platform/build'
import { useUserStore } from '@/store/modules/user'
import { trackEvent } from '@/store/track-event'
import { refreshCoupons } from '@/utils/coupon-lists'
import { oneAtATime } from '@/utils/one-at-a-time'
import { usePageOptions } from '@/utils/page-options'
import { queryClient } from '@/utils/query-client'
import { shareMiniProgramToChat } from '@/utils/wechat-share'
import { friendLink, FRIENDS_QUERY } from '../links'

/** For the page on which members see their own invitation, and share it with friends. */
export function useInvite() {
  const options = usePageOptions()
  const { companyId } = useStoreInfo()
  const { userInfo } = storeToRefs(useUserStore())
  const { assistActivityDetail: invite, isMember, endTime, state, getAssistActivityDetail, handleTimeup } = useAssistActivity()
  const once = oneAtATime()

  const id = computed(() => options.boost_invite_id ?? '')
  const link = computed(() => invite.value ? friendLink(invite.value, id.value, userInfo.value?.uid) : '')
  const load = () => getAssistActivityDetail(id.value)

  function track(event: string, fields = {}) {
    if (invite.value)
      trackEvent(event, { sku_id: invite.value.boost_id, sku_name: invite.value.coupon_name, ...fields })
  }

  onShow(() => {
    load()
    track('mp_zava_boost_detail_imp')
  })
  onPullDownRefresh(() => {
    load()
    queryClient.invalidateQueries({ queryKey: [FRIENDS_QUERY, id.value] })
    uni.stopPullDownRefresh()
  })
  watch([isMember, companyId], load)

  watch(invite, (loaded, former) => {
    if (loaded && !former)
      introduce(loaded)
    else if (loaded && loaded.real_assistants_num !== former?.real_assistants_num)
      refreshCoupons()
    if (loaded && !isApp)
      offerShareMenu(loaded)
  })

  function introduce({ boost_type }: AssistInviteDetail) {
    uni.setNavigationBarTitle({ title: boost_type === BoostType.INVITE_GIFT ? '邀请有礼' : '助力活动' })
    track('mp_zava_boost_detail_imp')
  }

  async function share() {
    if (!invite.value)
      return
    const { share_title, share_pic } = invite.value
    // In the mini program, WeChat takes a picture of the page instead.
    if (!share_pic && isApp)
      return queueToast('分享图片生成失败，请稍后再试')
    track('mp_zava_boost_detail_clk', { function_name: '邀请好友' })
    if (isApp)
      await once('share', () => shareMiniProgramToChat({ title: share_title, imageUrl: share_pic, path: link.value }))
  }

  return { id, invite, link, endTime, state, load, handleTimeup, share }
}

function offerShareMenu({ assist_status }: AssistInviteDetail) {
  if (assist_status === AssistStatus.Assisting)
    uni.showShareMenu({ withShareTicket: true, menus: ['shareAppMessage'] })
  else
    uni.hideShareMenu({ hideShareItems: [] })
}
