import { hostWords } from '@/platform/host-error'

interface StoredRecord<Value> {
  value?: Value
  /** In epoch milliseconds, or null if the value never expires. */
  expire: number | null
}

const isMissing = (error: unknown) => /data not found/i.test(hostWords(error))

async function get<Value>(key: string): Promise<Value | null>
async function get<Value>(key: string, fallback: Value): Promise<Value>
async function get<Value>(key: string, fallback: Value | null = null) {
  try {
    const { data } = await uni.getStorage({ key })
    if (!data)
      return fallback
    const { value = fallback, expire }: StoredRecord<Value | null> = JSON.parse(data)
    if (!expire || expire >= Date.now())
      return value
    await remove(key)
  }
  catch (error) {
    if (!isMissing(error))
      console.error('获取缓存失败:', error)
  }
  return fallback
}

/** Stores a value for `timeToLive` ms, or for ever if that is not given. */
async function set(key: string, value: unknown, timeToLive?: number) {
  try {
    const expire = timeToLive ? Date.now() + timeToLive : null
    await uni.setStorage({ key, data: JSON.stringify({ value, expire }) })
  }
  catch (error) {
    console.error('设置缓存失败:', error)
  }
}

async function remove(key: string) {
  await uni.removeStorage({ key }).catch((error: unknown) => console.error('删除缓存失败:', error))
}

/** Whether the key exists, even if its value has expired. */
async function has(key: string) {
  try {
    await uni.getStorage({ key })
    return true
  }
  catch (error) {
    if (!isMissing(error))
      console.error('检查缓存是否存在失败:', error)
    return false
  }
}

/** Empties the whole local storage, also of what was not stored through this file. */
async function clear() {
  uni.clearStorage()
}

async function getAll() {
  try {
    return uni.getStorageInfoSync()
  }
  catch (error) {
    console.error('获取所有缓存失败:', error)
  }
}

/** Local storage for values that may expire. Nothing here rejects. */
export const storage = { get, set, remove, has, clear, getAll }
