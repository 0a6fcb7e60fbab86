import type { useEmployeeFields } from './use-employee-fields'
import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { ref, watch } from 'vue'
import { bindPartner } from '@/api/partner'
import { queueToast } from '@/constants/common'
import { useLogin } from '@/hooks/member/use-login'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { getCustomer } from '@/store/shopping-context'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'
import { refusalOf } from '@/utils/request/failure'

const UNKNOWN_PARTNER = '240719'
const WRONG_CODE = '100033'
const NO_EMPLOYEE = '240717'

/**
 * Binds the member to the partner whose application opened the page. First, the services check once whether this
 * partner can be bound. Only after that do the dialogs open, from the consent to the result.
 */
export function usePartnerBinding(getAppId: () => string, { fields, isCodeWrong, clear, findFault }: ReturnType<typeof useEmployeeFields>) {
  const { loginPop, isMember, handleLogin } = useLogin()
  const page = usePageMoves()
  const consent = ref<PopupHandle>()
  const form = ref<PopupHandle>()
  const success = ref<PopupHandle>()
  const failure = ref<PopupHandle>()
  const once = oneAtATime()
  let isChecked = false
  let isBound = false
  /** Set by a tap or a login on this page. Without one, the check that starts with the page doesn't ask for consent. */
  let isWanted = false

  const goHome = () => page.whenOnTop(() => uni.switchTab({ url: '/pages/index/index' }))

  function giveUp() {
    consent.value?.close()
    form.value?.close()
    clear()
  }
  watch(getCustomer, giveUp)

  function begin({ byTap }: { byTap: boolean }) {
    if (!isMember.value)
      return handleLogin()
    if (isBound)
      return goHome()
    if (isChecked)
      return consent.value?.open()
    isWanted ||= byTap
    return once('check', check)
  }

  async function check() {
    const member = getCustomer()
    try {
      await send(1)
      if (isWanted && member === getCustomer())
        consent.value?.open()
    }
    catch (error) {
      if (refusalOf(error).errno === UNKNOWN_PARTNER)
        goHome()
    }
    isChecked = true
  }

  const bind = () => once('bind', async () => {
    const member = getCustomer()
    try {
      await whileLoading(() => send(0), '授权中...', { mask: true })
    }
    catch {
      return
    }
    isBound = true
    if (member !== getCustomer())
      return
    giveUp()
    success.value?.open()
  })

  /** After a failure, callers need not tell the customer why: the request client has done that. */
  async function send(is_check: 0 | 1) {
    const member = getCustomer()
    try {
      await bindPartner({ appid: getAppId(), ...fields, is_check })
    }
    catch (error) {
      console.error(error)
      const { errno } = refusalOf(error)
      if (errno === WRONG_CODE)
        isCodeWrong.value = true
      if (errno === NO_EMPLOYEE && member === getCustomer()) {
        giveUp()
        failure.value?.open()
      }
      throw error
    }
  }

  function bindTyped() {
    const fault = findFault()
    if (fault)
      queueToast(fault)
    else
      bind()
  }

  function changeNumber() {
    form.value?.open()
    failure.value?.close()
  }

  return { loginPop, consent, form, success, failure, begin, bind, bindTyped, changeNumber, giveUp, goHome }
}
