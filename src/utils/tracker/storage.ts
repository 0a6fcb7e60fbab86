/** Reads what the tracker has kept over a restart. If the storage fails, the tracker goes on with what is in memory. */
export function readStored<T extends object>(key: string, failure: string): T | undefined {
  try {
    return uni.getStorageSync(key) || undefined
  }
  catch (error) {
    console.error(failure, error)
  }
}

export function writeStored(key: string, value: object, failure: string) {
  try {
    uni.setStorageSync(key, value)
  }
  catch (error) {
    console.error(failure, error)
  }
}
