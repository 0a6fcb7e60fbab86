import type { HotWord } from '@/api/search'
import { onMounted, ref, shallowRef } from 'vue'
import { getHotWords } from '@/api/search'
import { useNearestStore } from '@/hooks/place/use-nearest-store'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { trackEvent } from '@/store/track-event'
import { whenThere } from '@/utils/when-there'
import { searchHistory } from '../search-words'

function numbered(name: string, words: string[]) {
  return Object.fromEntries(words.slice(0, 10).map((word, place) => [`${name}_${place + 1}`, word]))
}

/** Words to start from: what the customer has searched before, and what the store proposes. */
export function useStartWords() {
  const { storeId, companyId, deliveryType } = useStoreInfo()
  const history = ref<string[]>([])
  const hotWords = shallowRef<HotWord[]>([])

  const readHistory = async () => void (history.value = await searchHistory.get())

  async function clearHistory() {
    await searchHistory.forget()
    history.value = []
  }

  async function loadHotWords() {
    try {
      hotWords.value = await getHotWords({ store_id: storeId.value, company_id: companyId.value, delivery_type: deliveryType.value })
    }
    catch (error) {
      console.error('获取热门搜索失败:', error)
    }
    trackEvent('mp_zava_search_page_imp', {
      ...numbered('history_search', history.value),
      ...numbered('hot_search', hotWords.value.map(({ title }) => title ?? '')),
    })
  }

  useNearestStore()
  onMounted(async () => {
    await readHistory()
    whenThere(storeId, loadHotWords)
  })

  return { history, hotWords, readHistory, clearHistory }
}
