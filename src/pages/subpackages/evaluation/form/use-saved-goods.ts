import type { TryGoodsFields } from './order-form'
import type { EvaluationSubmission, SavedTryGoods } from '@/api/order-evaluation'
import { computed, ref, shallowRef, watch } from 'vue'
import { getSavedTryGoods, updateEvaluation } from '@/api/order-evaluation'
import { queueToast } from '@/constants/common'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { refreshOrderLists } from '@/utils/order-events'
import { usePageOptions } from '@/utils/page-options'
import { listOf } from '@/utils/request/answer'
import { orderOf } from './order-form'
import { createDimensions, getTryGoodsState, tellGap, toTryGoodsOpinion, TryGoodsState } from './try-goods'

interface SavedGoodsForm extends TryGoodsFields {
  content: string
  pictures: string[]
}

/** Lets the customer change their evaluation of a goods from a taste test, before the chain has reviewed it. */
export function useSavedGoods() {
  const options = usePageOptions()
  const { goBack } = usePageMoves()
  useMemberPage()
  const subject = computed(() => ({ order_id: options.orderId ?? '', goods_id: options.goodsId ?? '' }))
  const { answer, state, reload } = useAnswer({
    queryKey: () => ['saved-evaluation', subject.value],
    ask: call => getSavedTryGoods(subject.value, call),
    forMembers: true,
    subject: () => options.orderId,
    reloadsOnReturn: false,
  })

  const saved = shallowRef<SavedTryGoods>()
  const form = ref<SavedGoodsForm>()
  watch(answer, (record) => {
    // Keeps a form that is there, so that the customer's texts survive a new login.
    if (!record || form.value)
      return
    saved.value = record
    form.value = createForm(record)
  })

  /** The evaluation to send, or nothing while something is missing. */
  const submission = computed(() => {
    if (!saved.value || !form.value || getTryGoodsState(form.value.dimensions, form.value) !== TryGoodsState.COMPLETE)
      return
    const { goods_id, is_anonymity, goods_start_num, order_goods_evaluation_id } = saved.value
    return {
      ...orderOf(options),
      is_anonymity,
      goods_start_num,
      order_goods_evaluation_id,
      goods_evaluation: [toTryGoodsOpinion(goods_id, form.value.dimensions, form.value)],
    } satisfies EvaluationSubmission & { order_goods_evaluation_id: string }
  })

  const { submit, isSending } = useSubmit(updateEvaluation, () => {
    goBack()
    refreshOrderLists()
  })

  async function send() {
    if (submission.value)
      await submit(submission.value)
    else
      queueToast(form.value && tellGap(form.value.dimensions, form.value))
  }

  return { saved, form, state, submission, isSending, reload, send }
}

function createForm({ content, pic_url, pre_evaluation, user_pre_evaluaiotn, activity_detail_rule_url, taste_reply_prompt }: SavedTryGoods): SavedGoodsForm {
  return {
    content: content ?? '',
    pictures: listOf(pic_url),
    dimensions: createDimensions(pre_evaluation, user_pre_evaluaiotn),
    rulesUrl: activity_detail_rule_url,
    prompt: taste_reply_prompt,
  }
}
