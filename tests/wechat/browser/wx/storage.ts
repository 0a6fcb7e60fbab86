import { calls } from './call'

interface Entry { key: string, data?: unknown }

const read = (key: string): unknown => JSON.parse(localStorage.getItem(key) ?? '""')
const write = (key: string, value: unknown) => localStorage.setItem(key, JSON.stringify(value))

/** WeChat's calls to store data, which stays when the mini program ends. */
export const storage = {
  getStorageSync: read,
  setStorageSync: write,
  removeStorageSync: (key: string) => localStorage.removeItem(key),
  clearStorageSync: () => localStorage.clear(),
  getStorageInfoSync: () => ({ keys: Object.keys(localStorage), currentSize: 1, limitSize: 10_240 }),
  ...calls({
    getStorage({ key }: Entry) {
      if (localStorage.getItem(key) === null)
        throw new Error('data not found')
      return { data: read(key) }
    },
    setStorage: ({ key, data }: Entry) => write(key, data),
    removeStorage: ({ key }: Entry) => localStorage.removeItem(key),
    clearStorage: () => localStorage.clear(),
  }),
}
