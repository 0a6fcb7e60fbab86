/** Set when the customer refuses the privacy policy, until they agree. Meanwhile, nothing may be recorded. */
export const REFUSAL_KEY = 'isTwoPopup'

let hasRefused: boolean | undefined

/** Whether the customer has refused the policy. Reads the storage only once, because each event asks for this. */
export const hasRefusedPolicy = () => hasRefused ??= uni.getStorageSync(REFUSAL_KEY) === true

export function rememberRefusal() {
  hasRefused = true
  uni.setStorageSync(REFUSAL_KEY, true)
}

export function forgetRefusal() {
  hasRefused = false
  uni.removeStorageSync(REFUSAL_KEY)
}
