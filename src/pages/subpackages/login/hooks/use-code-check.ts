import type { Ref } from 'vue'
import { computed, ref } from 'vue'
import { sendSmsVerifyCode } from '@/api'
import { queueToast } from '@/constants/common'
import { useCountDown } from '@/hooks/use-count-down'
import { LoginError, useUserStore } from '@/store/modules/user'
import { leaveLogin } from '../leave-login'
import { InputCodeMode } from '../login-pages'
import { SMS_TYPES } from '../request-code'

export const CODE_LENGTH = 6

/** Takes the digits of an SMS code and checks them as soon as there are enough. */
export function useCodeCheck(mobile: Ref<string>, mode: Ref<InputCodeMode>) {
  const user = useUserStore()
  const code = ref('')
  const codeError = ref(false)
  /** The last check ended without a yes or no. */
  const isUndecided = ref(false)
  const verifying = ref(false)
  const resending = ref(false)
  const { countDown, isPending, start } = useCountDown()
  const canRetry = computed(() => isUndecided.value && code.value.length === CODE_LENGTH)

  function handleCodeInput(text: string) {
    code.value = text.slice(0, CODE_LENGTH)
    codeError.value = isUndecided.value = false
    if (code.value.length === CODE_LENGTH)
      verify()
  }

  async function verify() {
    if (verifying.value)
      return
    verifying.value = true
    isUndecided.value = false
    try {
      await submit({ mobile: mobile.value, code: code.value })
      isUndecided.value = !leaveLogin()
    }
    catch (error) {
      console.error(error)
      codeError.value = error instanceof LoginError && error.isRefusal
      isUndecided.value = !codeError.value
      if (codeError.value)
        code.value = ''
    }
    verifying.value = false
  }

  async function submit(payload: { mobile: string, code: string }) {
    if (mode.value === InputCodeMode.LOGIN) {
      await user.login(payload, 'sms')
      return
    }
    await user.bindMobile(payload)
    queueToast('绑定成功')
  }

  async function handleResend() {
    if (verifying.value || resending.value)
      return
    code.value = ''
    codeError.value = false
    resending.value = true
    try {
      if (await sendSmsVerifyCode(mobile.value, SMS_TYPES[mode.value])) {
        start()
        queueToast('验证码已重新发送')
      }
    }
    catch (error) {
      console.error(error)
    }
    resending.value = false
  }

  return { code, codeError, canRetry, verifying, resending, countDown, isPending, startCountDown: start, verify, handleCodeInput, handleResend }
}
