import { computed } from 'vue'
import { getPointsGoodsDetail } from '@/api/points-shop'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { stillWanted } from '@/utils/late-answers'
import { refusalOf } from '@/utils/request/failure'

/** `errno` of a refusal: the points shop no longer has the item. */
const ITEM_GONE = '20241120'
const READING_TIME = 1000

/** Loads an item of the points shop for the customer's store. Closes the page if the shop no longer has it. */
export function usePointsGoodsDetail(getItemId: () => string) {
  const { storeId, deliveryType, deliveryAddress } = useStoreInfo()
  const { goBack } = usePageMoves()

  const question = computed(() => {
    const { city, latitude, longitude } = deliveryAddress.value
    return { store_id: storeId.value, delivery_type: deliveryType.value, items_id: getItemId(), city, latitude, longitude }
  })
  const { answer, state, reload, retry } = useStoreAnswer({
    queryKey: () => ['/api/scoreactivity/detail', question.value],
    async ask(options) {
      const isWanted = stillWanted(() => question.value)
      try {
        return await getPointsGoodsDetail(question.value, options)
      }
      catch (failure) {
        if (refusalOf(failure).errno === ITEM_GONE && isWanted())
          goBack({ after: READING_TIME })
        throw failure
      }
    },
    forMembers: true,
    subject: getItemId,
  })

  return {
    goods: computed(() => answer.value?.score_activity_items),
    rule: computed(() => answer.value?.exchange_desc),
    state,
    reload,
    retry,
  }
}
