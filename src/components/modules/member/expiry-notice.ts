/** The storage key of a flag: the member has seen which points expire soon. */
const SEEN_KEY = 'isCheckExpiredScore'

export function wasExpirySeen() {
  try {
    return uni.getStorageSync(SEEN_KEY) === true
  }
  catch (error) {
    console.error(error)
    return false
  }
}

export function markExpirySeen() {
  try {
    uni.setStorageSync(SEEN_KEY, true)
  }
  catch (error) {
    console.error(error)
  }
}
