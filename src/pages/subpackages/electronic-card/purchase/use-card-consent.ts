import { ref } from 'vue'
import { queueToast } from '@/constants/common'

/**
 * Remembers whether the customer has accepted the rules of the gift cards. `askToAgree` has to show the rules, and
 * `agree` has to be called if the customer agrees.
 */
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

  /** Runs the action if the rules are accepted. Shows them first if the customer has not agreed to them yet. */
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
