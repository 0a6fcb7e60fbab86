import type { Callbacks } from './callbacks'
import { hostCall } from './callbacks'

interface Entry { key: string, data?: unknown }

/** The phone's local storage, kept in `entries`. A second page host with the same map behaves like a restarted app. */
export function createStorage(entries: Map<string, unknown>) {
  const copy = (value: unknown) => structuredClone(value)
  const read = (key: string) => entries.has(key) ? copy(entries.get(key)) : ''

  return {
    getStorageSync: read,
    setStorageSync: (key: string, data: unknown) => void entries.set(key, copy(data)),
    removeStorageSync: (key: string) => void entries.delete(key),
    clearStorage: () => entries.clear(),
    clearStorageSync: () => entries.clear(),
    getStorageInfoSync: () => ({ keys: [...entries.keys()], currentSize: entries.size, limitSize: 10240 }),
    getStorage: hostCall('getStorage', ({ key }: Entry & Callbacks<{ data: unknown }>) => {
      if (!entries.has(key))
        throw new Error('data not found')
      return { data: read(key) }
    }),
    setStorage: hostCall('setStorage', ({ key, data }: Entry & Callbacks) => {
      entries.set(key, copy(data))
      return {}
    }),
    removeStorage: hostCall('removeStorage', ({ key }: Entry & Callbacks) => {
      entries.delete(key)
      return {}
    }),
  }
}
