import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useSourceStore } from '@/store/modules/source'
import { trackEvent } from '@/store/track-event'
import { inTime } from '@/utils/in-time'
import { newestWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { queryClient } from '@/utils/query-client'
import { askTopicGoods, topicGoodsKey } from '../topic-goods'

/** For how long loaded goods are new enough to open their topic without loading them again, in ms. */
const FRESH_TIME = 120_000
/** The longest wait for the goods, in ms. After that, the sheet opens and shows that they are still loading. */
const LONGEST_WAIT = 3000

/**
 * Opens the topic that was tapped last, when its goods have loaded. If that fails or takes too long, the topic opens
 * without them: its sheet loads them again, and tells the customer if that fails too.
 */
export function useTopicOpening(open: (topicId: string, name: string) => void) {
  const { storeId, deliveryType } = useStoreInfo()
  const { getAbsences } = usePageMoves()
  const source = useSourceStore()
  const start = newestWanted(getAbsences)

  return async (topicId: string, name: string) => {
    if (!storeId.value)
      return
    const isWanted = start()
    const question = { id: topicId, storeId: storeId.value, deliveryType: deliveryType.value, currentTag: null }
    const prefetch = () => queryClient.prefetchQuery({
      queryKey: topicGoodsKey(question),
      queryFn: () => askTopicGoods(question, { showError: false, tellNoAnswer: false }),
      staleTime: FRESH_TIME,
      retry: false,
    })
    await whileLoading(() => inTime(prefetch(), LONGEST_WAIT, '专题商品仍在加载').catch(console.error))
    if (!isWanted())
      return
    open(topicId, name)
    const place = { module_name: '导购专题', function_id: topicId, function_name: name }
    source.setSource(place)
    trackEvent('mp_guide_topic_clk', place)
  }
}
