import { ref } from 'vue'
import { queueToast } from '@/constants/common'

/** Whether the customer has accepted the rules of the gift cards. `askToAgree` shows them, and `agree` is to follow. */
export function useCardConsent(askToAgree: () => void) {
  const isTicked = ref(false)
  let hasRead = false
  let afterReading: (() => unknown) | undefined

  function read(next?: () => unknown) {
    afterReading = next
    askToAgree()
  }

  function toggle() {
    if (isTicked.value || hasRead)
      isTicked.value = !isTicked.value
    else
      read()
  }

  function agree() {
    isTicked.value = true
    hasRead = true
    afterReading?.()
  }

  /** Who has not read the rules yet reads them on the way. */
  function withConsent(action: () => unknown) {
    if (!hasRead)
      return read(action)
    return isTicked.value ? action() : queueToast('请先阅读并勾选同意电子礼卡章程')
  }

  function forget() {
    isTicked.value = false
    hasRead = false
  }

  return { isTicked, toggle, agree, withConsent, forget }
}
