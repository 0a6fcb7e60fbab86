import { searchWords } from '@/utils/search-words'
import { storage } from '@/utils/storage'

/** The spelling is the one that installed apps have stored. */
const HANDED_BACK = 'clickKeword'

export const searchHistory = searchWords('searchWords')

/** What the customer wants to search anew, from the results back to the search box. */
export const handedBackWord = {
  get: () => storage.get(HANDED_BACK, ''),
  set: (word: string) => storage.set(HANDED_BACK, word),
  remove: () => storage.remove(HANDED_BACK),
}
