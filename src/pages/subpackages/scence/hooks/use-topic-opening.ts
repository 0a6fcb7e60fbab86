import { usePageMoves } from '@/hooks/use-page-moves'
import { useStoreInfo } from '@/hooks/use-store-info'
import { useSourceStore } from '@/store/modules/source'
import { trackEvent } from '@/store/track-event'
import { stillWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'
import { queryClient } from '@/utils/query-client'
import { askTopicGoods, topicGoodsKey } from '../topic-goods'

/** A topic that was opened a moment ago needs no new answer. */
const FRESH_TIME = 120_000

/** Opens a topic once its goods are there, or did not come: then the sheet asks again, and tells. */
export function useTopicOpening(open: (topicId: string, name: string) => void) {
  const { storeId, deliveryType } = useStoreInfo()
  const { getAbsences } = usePageMoves()
  const source = useSourceStore()
  const runAlone = oneAtATime()

  return (topicId: string, name: string) => runAlone('topic', async () => {
    if (!storeId.value)
      return
    const isWanted = stillWanted(getAbsences)
    const question = { id: topicId, storeId: storeId.value, deliveryType: deliveryType.value, currentTag: null }
    await whileLoading(() => queryClient.prefetchQuery({
      queryKey: topicGoodsKey(question),
      queryFn: () => askTopicGoods(question, { showError: false, tellNoAnswer: false }),
      staleTime: FRESH_TIME,
      retry: false,
    }))
    if (!isWanted())
      return
    open(topicId, name)
    const place = { module_name: '导购专题', function_id: topicId, function_name: name }
    source.setSource(place)
    trackEvent('mp_guide_topic_clk', place)
  })
}
