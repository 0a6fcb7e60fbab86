import { omit } from 'es-toolkit'
import { computed, ref } from 'vue'
import { getQuestionnaireQuestions, submitProfile } from '@/api/questionnaire'
import { buildSubmitAnswers, getVisibleQuestions, isQuestionAnswered } from '@/components/modules/member/questionnaire/questions'
import { useQuestionnaireAnswers } from '@/components/modules/member/questionnaire/use-questionnaire-answers'
import { queueToast } from '@/constants/common'
import { useAnswer } from '@/hooks/page/use-answer'
import { useSubmit } from '@/hooks/page/use-submit'
import { useAddressStore } from '@/store/modules/address'
import { useUserStore } from '@/store/modules/user'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'

/** The questions for joining the member programme, one after the other. Each opening starts again without answers. */
export function useJoinSteps(onComplete: () => void) {
  const user = useUserStore()
  const address = useAddressStore()
  const { answerMap, resetAnswerMap, setAnswer } = useQuestionnaireAnswers()

  const openings = ref(0)
  const { answer, state, reload } = useAnswer({
    queryKey: () => ['/api/member/questionnaireQuestions', 'steps', openings.value],
    ask: options => getQuestionnaireQuestions(address.deliveryAddress.city, options),
    enabled: () => openings.value > 0,
    reloadsOnReturn: false,
  })
  const questions = computed(() => getVisibleQuestions(answer.value?.questions ?? []))

  const step = ref(0)
  const question = computed(() => questions.value[step.value])
  const isAnswered = () => isQuestionAnswered(question.value, answerMap.value[question.value.question_id])
  const isLast = computed(() => step.value === questions.value.length - 1)

  function start() {
    step.value = 0
    resetAnswerMap()
    openings.value++
  }

  function goOn() {
    if (isAnswered())
      step.value++
    else
      queueToast('请先完成当前问题')
  }

  async function send() {
    const isSameMember = stillWanted(getCustomer)
    const inOrder = [...questions.value].sort((one, other) => one.question_id - other.question_id)
    // This form has never sent `sort_id`, the option's place in the list.
    const answers = buildSubmitAnswers(inOrder, answerMap.value).map(given => omit(given, ['sort_id']))
    await submitProfile({ city: address.deliveryAddress.city, answers })
    if (!isSameMember())
      return
    queueToast('提交成功')
    user.updateMemberJoinStatus(true)
    resetAnswerMap()
    onComplete()
  }
  const { submit, isSending } = useSubmit(send, () => {}, { opensAgain: true })

  return {
    // No question is left if the member has answered all of them and can't change the answers.
    state: computed(() => state.value === 'there' && !questions.value.length ? 'empty' : state.value),
    reload,
    questions,
    question,
    step,
    isLast,
    answerMap,
    setAnswer,
    start,
    goBack: () => step.value--,
    goOn,
    // Not `queueToast`, because the toast with the result would have to wait for this one.
    submit: () => isAnswered() ? submit() : uni.showToast({ title: '请完成所有问题后再提交', icon: 'none' }),
    isSending,
  }
}
