import type { GoodsFields } from './order-form'
import type { EvaluationSubmission, SavedTryGoods } from '@/api'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { getSavedTryGoods, updateEvaluation } from '@/api'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useSubmit } from '@/hooks/use-submit'
import { refreshOrderLists } from '@/utils/order-events'
import { usePageOptions } from '@/utils/page-options'
import { orderOf } from './order-form'
import { createDimensions, getTryGoodsState, toTryGoodsOpinion, TryGoodsState } from './try-goods'

const isRecord = (answer: SavedTryGoods | Record<string, never>): answer is SavedTryGoods => 'goods_id' in answer

/** The evaluation of a goods for trying out, as long as the chain has not looked at it. */
export function useSavedGoods() {
  const options = usePageOptions()
  const { goBack } = usePageMoves()
  const saved = shallowRef<SavedTryGoods>()
  const goods = ref<Required<GoodsFields>>()
  const hasFailed = ref(false)

  async function load() {
    hasFailed.value = false
    try {
      const answer = await getSavedTryGoods({ order_id: options.orderId ?? '', goods_id: options.goodsId ?? '' })
      if (!isRecord(answer))
        return
      saved.value = answer
      goods.value = createFields(answer)
    }
    catch {
      hasFailed.value = true
    }
  }
  onLoad(load)

  /** What could be sent; nothing while something is missing. */
  const submission = computed(() => {
    if (!saved.value || !goods.value)
      return
    const { id, opinion, trying: { dimensions } } = goods.value
    if (getTryGoodsState(dimensions, opinion) !== TryGoodsState.COMPLETE)
      return
    const { is_anonymity, goods_start_num, order_goods_evaluation_id } = saved.value
    return {
      ...orderOf(options),
      is_anonymity,
      goods_start_num,
      order_goods_evaluation_id,
      goods_evaluation: [toTryGoodsOpinion(id, dimensions, opinion)],
    } satisfies EvaluationSubmission & { order_goods_evaluation_id: string }
  })

  const { submit, isSending } = useSubmit(updateEvaluation, () => {
    goBack()
    refreshOrderLists()
  })

  return { saved, goods, hasFailed, submission, isSending, load, submit }
}

function createFields({ goods_id, name, goods_pic_url, content, pic_url, pre_evaluation, user_pre_evaluaiotn, activity_detail_rule_url, taste_reply_prompt }: SavedTryGoods) {
  return {
    id: goods_id,
    name,
    picture: goods_pic_url,
    opinion: { score: 0, tags: [], content: content ?? '', pictures: pic_url ?? [] },
    presets: [],
    trying: { dimensions: createDimensions(pre_evaluation, user_pre_evaluaiotn), rulesUrl: activity_detail_rule_url, prompt: taste_reply_prompt },
  }
}
