import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { storeToRefs } from 'pinia'
import { computed, ref } from 'vue'
import { checkInvitation, helpInviter } from '@/api/programme'
import { MEMBER_JOIN_PAGE } from '@/constants/member'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { oneAtATime } from '@/utils/one-at-a-time'
import { useFriendToken } from '../hooks/use-friend-token'

const INVITATION_SCENE = 'BOOSTINVITE'

/** An invitation into the member programme, as the invited friend sees it. By joining, they help who invited them. */
export function useInvitation() {
  const { token, codeState, readCode } = useFriendToken(INVITATION_SCENE)
  const { userInfo } = storeToRefs(useUserStore())
  const { location, storeId } = useStoreInfo()
  const page = usePageMoves()
  const city = computed(() => location.value?.city ?? '')

  const check = useStoreAnswer({
    queryKey: () => ['inviteVerifyCheck', token.value, city.value, storeId.value],
    ask: call => checkInvitation({ token: token.value, city: city.value, store_id: storeId.value }, call),
    forMembers: true,
    subject: () => token.value,
    enabled: () => Boolean(city.value),
  })
  const invitation = check.answer

  const resultPopup = ref<PopupHandle>()
  const once = oneAtATime()
  const help = () => once('help', async () => {
    if (!invitation.value?.need_auth)
      return
    try {
      await helpInviter(invitation.value.token)
      resultPopup.value?.open()
      await check.reload()
    }
    catch (error) {
      console.error(error)
    }
  })

  useAppEvent('member_join_complete', help)

  return {
    invitation,
    state: computed(() => codeState.value ?? check.state.value),
    reload: () => token.value ? check.retry() : readCode(),
    isHelping: computed(() => once.isBusy('help')),
    /** Opens the page to join. A friend who has already joined, but could not help at that time, only has to help. */
    accept: () => userInfo.value?.isJoinMember ? help() : page.open(MEMBER_JOIN_PAGE),
    resultPopup,
  }
}
