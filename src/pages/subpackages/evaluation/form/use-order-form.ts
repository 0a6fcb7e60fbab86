import type { OrderForm } from './order-form'
import { computed, ref, watch } from 'vue'
import { addEvaluation, getEvaluationForm } from '@/api/order-evaluation'
import { queueToast } from '@/constants/common'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { isSameId } from '@/utils/numeric'
import { refreshOrderLists } from '@/utils/order-events'
import { usePageOptions } from '@/utils/page-options'
import { addingOnce } from './add-once'
import { canSubmit, createOrderForm, findGap, isRated, orderOf, toSubmission } from './order-form'
import { RATED_PAGE } from './pages'

const MOST_STARS = 5

/** The evaluation of a whole order: its goods, the store and the rider. */
export function useOrderForm() {
  const options = usePageOptions()
  const { replaceBy } = usePageMoves()
  useMemberPage()
  const form = ref<OrderForm>()
  const { answer, state, reload } = useAnswer({
    queryKey: () => ['evaluation-form', orderOf(options)],
    ask: call => getEvaluationForm(orderOf(options), call),
    forMembers: true,
    subject: () => options.orderId,
    enabled: () => !form.value,
    reloadsOnReturn: false,
  })

  watch(answer, (record) => {
    // Keeps a form that is there, so that the customer's texts survive a new login.
    if (record)
      form.value ??= createOrderForm(record)
  })

  /** The evaluation to send, or nothing while something is missing. */
  const submission = computed(() => form.value && canSubmit(form.value) ? toSubmission(form.value, orderOf(options)) : undefined)
  const ratedCount = computed(() => form.value?.goods.filter(isRated).length ?? 0)

  function praiseAll() {
    for (const { opinion, trying } of form.value?.goods ?? []) {
      if (!trying)
        opinion.score = MOST_STARS
    }
  }

  function rateRider(level: string) {
    if (form.value?.rider)
      form.value.rider.opinion.score = Number(level)
  }

  const add = addingOnce(addEvaluation, (newest, { order_id }) => newest.some(one => isSameId(one.order_id, order_id)))
  const { submit, isSending } = useSubmit(add, () => {
    replaceBy(RATED_PAGE)
    refreshOrderLists()
  })

  async function send() {
    if (submission.value)
      await submit(submission.value)
    else
      queueToast(form.value && findGap(form.value))
  }

  return { form, state, submission, ratedCount, isSending, reload, praiseAll, rateRider, send }
}
