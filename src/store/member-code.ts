const KEY = 'memberCode'

interface KeptCode { mobile: string, picture: string }

/** The code of the last member, for shops without a network. Empty for anybody else. */
export function readMemberCode(mobile: string) {
  const kept: KeptCode | '' = uni.getStorageSync(KEY)
  return kept && kept.mobile === mobile ? kept.picture : ''
}

export const keepMemberCode = (code: KeptCode) => uni.setStorageSync(KEY, code)

export const forgetMemberCode = () => uni.removeStorageSync(KEY)
