import type { Ref } from 'vue'
import type { SearchSuggestions } from '@/api/search'
import { debounce } from 'es-toolkit'
import { onUnmounted, shallowRef } from 'vue'
import { getSearchSuggestions } from '@/api/search'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { getShoppingContext } from '@/store/shopping-context'
import { newestWanted } from '@/utils/late-answers'
import { handedBackWord } from '../search-words'

const TYPING_PAUSE = 300

/** Loads suggestions for the text in the search box. */
export function useSuggestions(keyword: Ref<string>) {
  const { storeId, deliveryType } = useStoreInfo()
  const suggestions = shallowRef<SearchSuggestions>()
  const ask = newestWanted(getShoppingContext, () => keyword.value)

  const drop = () => void (suggestions.value = undefined)

  async function load() {
    const isWanted = ask()
    if (!keyword.value)
      return drop()
    try {
      const answer = await getSearchSuggestions({ store_id: storeId.value, delivery_type: deliveryType.value, keyword: keyword.value })
      if (!isWanted())
        return
      suggestions.value = answer
      handedBackWord.remove()
    }
    catch (error) {
      console.error('获取搜索联想词失败:', error)
    }
  }

  const suggest = debounce(load, TYPING_PAUSE)
  onUnmounted(suggest.cancel)

  return { suggestions, suggest, drop }
}
