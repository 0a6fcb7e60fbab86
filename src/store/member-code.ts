const KEY = 'memberCode'

interface KeptCode { mobile: string, picture: string }

/** The stored picture of the member's code, for shops without a network. Empty if it belongs to another member. */
export function readMemberCode(mobile: string) {
  const kept: KeptCode | '' = uni.getStorageSync(KEY)
  return kept && kept.mobile === mobile ? kept.picture : ''
}

export const keepMemberCode = (code: KeptCode) => uni.setStorageSync(KEY, code)

export const forgetMemberCode = () => uni.removeStorageSync(KEY)
