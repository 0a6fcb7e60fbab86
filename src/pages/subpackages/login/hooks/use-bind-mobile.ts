import { computed, ref } from 'vue'
import { useUserStore } from '@/store/modules/user'
import { InputCodeMode, openCodePage } from '../login-pages'
import { findMobileFaults } from '../mobile'
import { sendCode } from '../send-code'

const TEXTS = { length: '请输入11位长度手机号', pattern: '请输入正确手机号' }

/** Requests the SMS code that binds a mobile number. `confirmReplacing` asks first if the account already has one. */
export function useBindMobile(isReplacing: () => boolean, confirmReplacing: () => Promise<boolean>) {
  const user = useUserStore()
  const mobile = ref('')
  const error = ref('')
  const sending = ref(false)
  const faults = computed(() => findMobileFaults(mobile.value, TEXTS))
  const disabled = computed(() => faults.value.length > 0)

  function handleBlur() {
    if (mobile.value && disabled.value)
      error.value = faults.value[0]
  }

  async function handleGetCode() {
    if (disabled.value || sending.value)
      return
    const number = mobile.value
    if (isReplacing() && number === user.userInfo?.mobile) {
      error.value = '新手机号不能与当前手机号相同'
      return
    }
    if (isReplacing() && !await confirmReplacing())
      return
    sending.value = true
    error.value = ''
    error.value = await sendCode(number, InputCodeMode.BIND_MOBILE)
    if (!error.value)
      openCodePage(number, InputCodeMode.BIND_MOBILE)
    sending.value = false
  }

  return { mobile, error, sending, disabled, handleBlur, handleGetCode }
}
