import type { SearchKeyword } from '@/api/home'
import { onHide, onShow } from '@dcloudio/uni-app'
import { debounce } from 'es-toolkit'
import { computed, onUnmounted, ref } from 'vue'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { navigate } from '@/store/navigate'
import { pageUrl, usePageOptions } from '@/utils/page-options'
import { handedBackWord } from '../search-words'
import { useSuggestions } from './use-suggestions'

const SEARCH_DELAY = 500

/** Reads the proposal from the page's link. Ignores invalid text, because a link from outside can contain anything. */
function readKeyword(text = '{}'): Partial<SearchKeyword> {
  try {
    return new Object(JSON.parse(text))
  }
  catch {
    return {}
  }
}

/** The search box, and the way from it to the results. */
export function useSearchBox() {
  const options = usePageOptions()
  const { open, ifStillHere, whenOnTop } = usePageMoves()

  const keyword = ref('')
  const hasFocus = ref(false)
  const { suggestions, suggest, drop } = useSuggestions(keyword)

  /** The keyword that the home tab proposes. If it has a page of its own, a search without a text opens that. */
  const proposal = computed(() => options.source ? {} : readKeyword(options.keywords))

  const search = debounce((word: string) => {
    if (!word && proposal.value.url)
      return ifStillHere(() => navigate({ path: proposal.value.url }))
    hasFocus.value = false
    keyword.value = word
    open(pageUrl('/pages/search/search-result', { keywords: word, request_id: suggestions.value?.request_id ?? '' }))
  }, SEARCH_DELAY)
  onUnmounted(search.cancel)

  onShow(async () => {
    const word = await handedBackWord.get()
    if (word) {
      keyword.value = word
      suggest()
    }
    whenOnTop(() => hasFocus.value = true)
  })
  onHide(() => void (hasFocus.value = false))

  return {
    keyword,
    hasFocus,
    placeholder: computed(() => proposal.value.title || '输入商品名称'),
    needsKeyword: computed(() => !proposal.value.url),
    suggestions,
    suggest,
    dropSuggestions: drop,
    search,
  }
}
