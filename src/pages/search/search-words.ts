import { searchWords } from '@/utils/search-words'
import { storage } from '@/utils/storage'

/** The misspelt key has to stay, because installed apps have stored the word under it. */
const HANDED_BACK = 'clickKeword'

export const searchHistory = searchWords('searchWords')

/** The word that the results page hands back to the search box, so that the customer can change it and search again. */
export const handedBackWord = {
  get: () => storage.get(HANDED_BACK, ''),
  set: (word: string) => storage.set(HANDED_BACK, word),
  remove: () => storage.remove(HANDED_BACK),
}
