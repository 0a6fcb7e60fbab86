import { storage } from './storage'

const MOST_WORDS = 10

/** The words that were searched for on this phone, the newest first. Each kind of search has its own storage key. */
export function searchWords(key: string) {
  async function get() {
    const words = await storage.get<string[]>(key)
    return Array.isArray(words) ? words : []
  }

  async function remember(word: string) {
    const words = await get()
    await storage.set(key, [word, ...words.filter(former => former !== word)].slice(0, MOST_WORDS))
  }

  return { get, remember, forget: () => storage.remove(key) }
}
