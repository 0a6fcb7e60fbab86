import { onPullDownRefresh } from '@dcloudio/uni-app'
import { computed, watch } from 'vue'
import { getSharedRedPacket } from '@/api/sharing'
import { useAnswer } from '@/hooks/page/use-answer'
import { useShareImage } from '@/hooks/share/use-share-image'
import { pageUrl, usePageOptions } from '@/utils/page-options'

/** The red packet that a member shares, with what its card and its poster need. */
export function useSharedRedPacket() {
  const options = usePageOptions()
  const isComplete = computed(() => Boolean(options.id && options.groupId))
  const { answer, state, reload, renew } = useAnswer({
    queryKey: () => ['memberRedPacketShareInfo', { relationId: options.id, groupId: options.groupId }],
    ask: call => getSharedRedPacket({ relation_id: options.id ?? '', group_id: options.groupId ?? '' }, call),
    forMembers: true,
    enabled: isComplete,
    reloadsOnShow: true,
  })
  const packet = computed(() => answer.value?.activity_info)
  const link = computed(() => packet.value
    ? pageUrl('/pages/subpackages/member-benefits/redpacket/receive', { token: packet.value.token })
    : '')

  const { miniCodeImg, getMiniCodeImage, retryMiniCode } = useShareImage()
  watch(packet, packet => packet && getMiniCodeImage(packet.boost_invite_id), { immediate: true })

  onPullDownRefresh(async () => {
    await renew()
    uni.stopPullDownRefresh()
  })

  return {
    isComplete,
    packet,
    takers: computed(() => answer.value?.receive_user_data ?? []),
    link,
    state,
    reload,
    miniCodeImg,
    retryMiniCode,
  }
}
