import type { AssistInviteDetail } from '@/api/boost'
import type ShareCodeImage from '@/components/modules/share/ShareCodeImage.vue'
import { ref, watch } from 'vue'
import { useAsk } from '@/components/base/ask-dialog'
import { usePosterShare } from '@/components/modules/share/use-poster-share'
import { queueToast } from '@/constants/common'
import { useShareImage } from '@/hooks/share/use-share-image'
import { keepPicture } from '@/store/keep-picture'
import { usePermissionStore } from '@/store/modules/permission'
import { trackEvent } from '@/store/track-event'
import { oneAtATime } from '@/utils/one-at-a-time'

type Drawer = InstanceType<typeof ShareCodeImage>
type Place = [size: number, left: number, bottom: number]

/** Where the code lies: its size, and how far from the left and the bottom. */
const ON_POSTER: Place = [80, 36, 8]
const ON_INVITATION: Place = [141, 83, 44]

const draw = async (drawer: Drawer | undefined, place: Place) => drawer?.drawShareImage(drawer, ...place)

/** Makes pictures with the invitation's code: for WeChat's Moments, for a friend who scans this phone, and to save. */
export function useShareMethods(getInvite: () => AssistInviteDetail) {
  const ask = useAsk()
  const { miniCodeImg, getMiniCodeImage, retryMiniCode } = useShareImage()
  watch(() => getInvite().boost_invite_id, getMiniCodeImage, { immediate: true })

  const invitation = ref<Drawer>()
  const poster = ref<Drawer>()
  /** The file of the picture that the customer sees now; empty if there is none. */
  const picture = ref('')
  const canKeep = ref(false)

  function track(event: string, function_name: string, fields = {}) {
    const { boost_id, coupon_name } = getInvite()
    trackEvent(event, { sku_id: boost_id, sku_name: coupon_name, function_name, ...fields })
  }

  function method(icon: string, name: string, source: 'invite_pic' | 'poster_pic', show?: (path: string) => void) {
    const share = usePosterShare(
      {
        get posterImg() { return getInvite()[source] },
        get miniCodeImg() { return miniCodeImg.value },
      },
      () => source === 'invite_pic' ? draw(invitation.value, ON_INVITATION) : draw(poster.value, ON_POSTER),
      retryMiniCode,
      {
        show,
        onEnd(error) {
          if (error)
            track('mp_zava_boost_share_fail', name, { order_extra: describeError(error) })
          track('mp_zava_boost_detail_clk', name)
        },
      },
    )
    return { icon, name, share }
  }

  const showPicture = (mayKeep: boolean) => (path: string) => {
    canKeep.value = mayKeep
    picture.value = path
  }
  const methods = [
    method('wechat_moments', '朋友圈分享', 'poster_pic'),
    method('face_to_face', '面对面邀请', 'invite_pic', showPicture(false)),
    method('qrcode', '生成海报', 'poster_pic', showPicture(true)),
  ]

  const once = oneAtATime()
  const keep = () => once('keep', async () => {
    const outcome = await keepPicture(picture.value)
    if (outcome === 'kept')
      return queueToast('保存成功')
    if (outcome === 'failed')
      return queueToast('保存失败，请重试')
    ask({
      title: '提示',
      content: '请先开启相册权限，方可进行保存哦~',
      cancelTxt: '取消',
      confirmTxt: '去开启',
      onConfirm: () => usePermissionStore().navigateToAppSettings(),
    })
  })

  return { miniCodeImg, invitation, poster, picture, canKeep, methods, keep }
}

/** Copies the fields of an error, because JSON would leave them out. */
function describeError(error: unknown) {
  return JSON.stringify(error instanceof Error ? { name: error.name, message: error.message } : error)
}
