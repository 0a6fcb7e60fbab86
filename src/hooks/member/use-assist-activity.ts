import type { AssistInviteDetail } from '@/api/boost'
import type { LoadPhase } from '@/hooks/page/use-answer'
import { debounce } from 'es-toolkit'
import { storeToRefs } from 'pinia'
import { onUnmounted, ref, shallowRef, watch } from 'vue'
import { assistInvite, getAssistInvite } from '@/api/boost'
import { AssistantsCondition, AssistStatus, ENDING_TIME } from '@/constants/assist'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { isSameId } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'
import { hasAnswer, isRefusal } from '@/utils/request/failure'
import { whenThere } from '@/utils/when-there'

/** `AssistResultPop`, as the page binds it. */
export interface AssistResultPopHandle {
  showPop: (invite: AssistInviteDetail, statusOverride?: AssistStatus) => void
}

const OWN_INVITE_PAGE = '/pages/activities/assist-activity/detail/index'
const LOADING_PAUSE = 500

/**
 * A member's invitation to help. Who comes by the inviter's link helps by opening it. The page asks for the invitation
 * whenever something changes that it depends on, and places an `AssistResultPop`.
 */
export function useAssistActivity() {
  const { userInfo, isMember } = storeToRefs(useUserStore())
  const { location, companyId } = useStoreInfo()
  const { ifStillHere, whenOnTop, whenShown } = usePageMoves()
  const once = oneAtATime()

  const assistActivityDetail = shallowRef<AssistInviteDetail>()
  /** In Unix seconds, of what the customer waits for; 0: nothing. */
  const endTime = ref(0)
  /** Of the last question; the invitation of the one before stays. */
  const state = ref<LoadPhase>('loading')
  /** The services would not take the help. */
  const isRefused = ref(false)
  const assistResultPopRef = ref<AssistResultPopHandle>()

  const getPlace = () => ({
    city: location.value?.city ?? '',
    district: location.value?.district ?? '',
    company_id: companyId.value,
  })

  /** Each result once: a moving phone makes the page ask again and again. */
  const told = new Set<string>()
  function tell(invite: AssistInviteDetail, status = invite.assist_status) {
    const result = [getCustomer(), invite.boost_invite_id, status].join()
    if (told.has(result))
      return
    told.add(result)
    whenThere(assistResultPopRef, popup => popup.showPop(invite, status))
  }

  const nameHelp = (boostInviteId?: string | number) => `help ${boostInviteId} as ${getCustomer()}`

  const handleAssist = (showWhenDone = true) => once(nameHelp(assistActivityDetail.value?.boost_invite_id), async () => {
    const invite = assistActivityDetail.value
    if (!invite)
      return
    const { boost_invite_id, assistants_condition, order_amount } = invite
    const isSameMember = stillWanted(getCustomer)
    let isKnown = true
    if (showWhenDone)
      state.value = 'loading'
    try {
      await assistInvite({ boost_invite_id, assistants_condition: String(assistants_condition ?? ''), ...getPlace() })
      if (isSameMember())
        tell(invite, order_amount ? AssistStatus.Assisting : AssistStatus.SUCCESS)
    }
    catch (error) {
      console.error(error)
      isKnown = hasAnswer(error)
      if (isSameMember())
        isRefused.value = isRefusal(error)
      if (isKnown && isSameMember())
        tell(invite, AssistStatus.FAILED)
    }
    // The help may have counted although the answer was lost.
    if (isSameMember() && (showWhenDone || !isKnown))
      getAssistActivityDetail(boost_invite_id, showWhenDone)
  })

  const load = debounce((boostInviteId: string | number, showWhenDone: boolean, inviterUid?: string) => {
    if (isSameId(inviterUid, userInfo.value?.uid))
      return ifStillHere(() => uni.reLaunch({ url: pageUrl(OWN_INVITE_PAGE, { boost_invite_id: boostInviteId }) }))
    if (!boostInviteId || !isMember.value || !companyId.value || (inviterUid && !location.value))
      return
    // What was true before the help would bring about a second one, which is refused.
    if (once.isBusy(nameHelp(boostInviteId)))
      return

    once(`load ${boostInviteId} in ${companyId.value} as ${getCustomer()}`, async () => {
      const isWanted = stillWanted(getCustomer, () => companyId.value)
      try {
        const invite = await getAssistInvite({ boost_invite_id: boostInviteId, ...getPlace() })
        await whenShown()
        if (!isWanted())
          return
        state.value = invite ? 'there' : 'empty'
        if (invite)
          take(invite, showWhenDone, inviterUid)
      }
      catch (error) {
        console.error(error)
        if (isWanted())
          state.value = 'error'
      }
    })
  }, LOADING_PAUSE)
  onUnmounted(load.cancel)

  /** `showWhenDone`: the page is about the invitation. Others only tell a friend how the help went. */
  function getAssistActivityDetail(boostInviteId: string | number, showWhenDone = true, inviterUid?: string) {
    state.value = boostInviteId ? 'loading' : 'empty'
    load(boostInviteId, showWhenDone, inviterUid)
  }

  function take(invite: AssistInviteDetail, showWhenDone: boolean, inviterUid?: string) {
    const { assist_status, assistants_condition, is_enable_assist, order_amount, end_time } = invite
    if (!showWhenDone && assist_status !== AssistStatus.UNASSISTED)
      return tell(invite)
    assistActivityDetail.value = invite
    if (inviterUid && assist_status === AssistStatus.FAILED && assistants_condition === AssistantsCondition.NEW_USER)
      return tell(invite)
    if (inviterUid && is_enable_assist)
      return void handleAssist(showWhenDone)
    if (assist_status === AssistStatus.Assisting && (!inviterUid || order_amount))
      endTime.value = end_time ?? 0
  }

  function handleTimeup() {
    const invite = assistActivityDetail.value
    if (!invite)
      return
    assistActivityDetail.value = { ...invite, status: AssistStatus.FAILED }
    whenOnTop(() => getAssistActivityDetail(invite.boost_invite_id), { after: ENDING_TIME })
  }

  watch(getCustomer, () => {
    assistActivityDetail.value = undefined
    endTime.value = 0
    isRefused.value = false
    state.value = 'loading'
  })

  return {
    isMember,
    assistActivityDetail,
    endTime,
    state,
    isRefused,
    assistResultPopRef,
    getAssistActivityDetail,
    handleTimeup,
  }
}
