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

/** What the page's `AssistResultPop` can do. */
export interface AssistResultPopHandle {
  showPop: (invite: AssistInviteDetail, statusOverride?: AssistStatus) => void
}

const OWN_INVITE_PAGE = '/pages/activities/assist-activity/detail/index'
const LOADING_PAUSE = 500

/**
 * Loads a member's invitation to help them. A friend helps just by opening its link. The page has to contain an
 * `AssistResultPop`, and to load the invitation again whenever something changes that it depends on.
 */
export function useAssistActivity() {
  const { userInfo, isMember } = storeToRefs(useUserStore())
  const { location, companyId } = useStoreInfo()
  const { ifStillHere, whenOnTop, whenShown } = usePageMoves()
  const once = oneAtATime()

  const assistActivityDetail = shallowRef<AssistInviteDetail>()
  /** The end of the time for more helpers or for a friend's order, as a timestamp in seconds; 0 if there is none. */
  const endTime = ref(0)
  /** The state of the latest request. Until its answer is there, `assistActivityDetail` is the previous invitation. */
  const state = ref<LoadPhase>('loading')
  /** Whether the services have refused the customer's help. */
  const isRefused = ref(false)
  const assistResultPopRef = ref<AssistResultPopHandle>()

  const getPlace = () => ({
    city: location.value?.city ?? '',
    district: location.value?.district ?? '',
    company_id: companyId.value,
  })

  /** Shows each result only once, although the page loads the invitation again whenever the phone moves. */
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
    // An invitation that was loaded before the help counts would start a second help, which the services refuse.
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

  /** `showWhenDone` is for a page about the invitation. Other pages only tell a friend whether the help worked. */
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
