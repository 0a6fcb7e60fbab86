/** Set from a refusal on until the customer agrees: nothing may be recorded meanwhile. */
export const REFUSAL_KEY = 'isTwoPopup'

let hasRefused: boolean | undefined

/** Asked at each event: only the first time of a run it looks into the storage. */
export const hasRefusedPolicy = () => hasRefused ??= uni.getStorageSync(REFUSAL_KEY) === true

export function rememberRefusal() {
  hasRefused = true
  uni.setStorageSync(REFUSAL_KEY, true)
}

export function forgetRefusal() {
  hasRefused = false
  uni.removeStorageSync(REFUSAL_KEY)
}
