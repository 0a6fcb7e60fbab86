import { usePageMoves } from '@/hooks/page/use-page-moves'
import { closePages } from '@/utils/navigation'
import { handedBackWord } from '../search-words'

const SEARCH_PAGE = 'pages/search/index'

/** From the results back to the search box, with the word in it. */
export function useWayBack() {
  const { whenOnTop, replaceBy } = usePageMoves()

  async function searchAnew(word: string) {
    await handedBackWord.set(word)
    // A link leads to the results directly, and the tenth page takes the place of the ninth.
    const pages = getCurrentPages()
    if (pages[pages.length - 2]?.route === SEARCH_PAGE)
      whenOnTop(() => closePages(1, 'none'))
    else
      replaceBy(`/${SEARCH_PAGE}`)
  }

  return { searchAnew }
}
