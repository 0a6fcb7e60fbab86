import { usePageMoves } from '@/hooks/page/use-page-moves'
import { closePages } from '@/utils/navigation'
import { handedBackWord } from '../search-words'

const SEARCH_PAGE = 'pages/search/index'

/** Leads from the results back to the search box, which then contains the word. */
export function useWayBack() {
  const { whenOnTop, replaceBy } = usePageMoves()

  async function searchAnew(word: string) {
    await handedBackWord.set(word)
    // The search page is not below if a link opened the results, or if they replaced it because ten pages were open.
    const pages = getCurrentPages()
    if (pages[pages.length - 2]?.route === SEARCH_PAGE)
      whenOnTop(() => closePages(1, 'none'))
    else
      replaceBy(`/${SEARCH_PAGE}`)
  }

  return { searchAnew }
}
