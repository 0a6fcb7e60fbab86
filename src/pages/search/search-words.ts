import { storage } from '@/utils/storage'

const HISTORY = 'searchWords'
const MOST_WORDS = 10
/** The spelling is the one that installed apps have stored. */
const HANDED_BACK = 'clickKeword'

/** What was searched for, the last one first. */
export async function getSearchWords() {
  const words = await storage.get<string[]>(HISTORY)
  return Array.isArray(words) ? words : []
}

export async function rememberSearchWord(word: string) {
  const words = await getSearchWords()
  await storage.set(HISTORY, [word, ...words.filter(former => former !== word)].slice(0, MOST_WORDS))
}

export const forgetSearchWords = () => storage.remove(HISTORY)

/** What the customer wants to search anew, from the results back to the search box. */
export const handedBackWord = {
  get: () => storage.get(HANDED_BACK, ''),
  set: (word: string) => storage.set(HANDED_BACK, word),
  remove: () => storage.remove(HANDED_BACK),
}
