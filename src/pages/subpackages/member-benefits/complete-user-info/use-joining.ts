import type { Question, SubmitProfileResult } from '@/api/questionnaire'
import type MemberUpgradePopup from '@/components/modules/member/MemberUpgradePopup.vue'
import type QuestionnaireSubmitSuccessPopup from '@/components/modules/member/questionnaire/QuestionnaireSubmitSuccessPopup.vue'
import { computed, ref, shallowRef, watch } from 'vue'
import { getEnergyConfig } from '@/api/member'
import { getPreferenceQuestionnaire, getQuestionnaireQuestions } from '@/api/questionnaire'
import { describeGap, getVisibleQuestions } from '@/components/modules/member/questionnaire/questions'
import { useQuestionnaireAnswers } from '@/components/modules/member/questionnaire/use-questionnaire-answers'
import { queueToast } from '@/constants/common'
import { EnergyTaskType } from '@/constants/member'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { useAddressStore } from '@/store/modules/address'
import { useUserStore } from '@/store/modules/user'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { refreshOrderAccount } from '@/utils/order-events'

/** Joining the member programme: its questions, and those about preferences if the customer wants to answer them. */
export function useJoining() {
  const user = useUserStore()
  const { goBack } = usePageMoves()
  const address = useAddressStore()
  /** May change while the page is open, because a link can open it before the phone is located. */
  const city = computed(() => address.deliveryAddress.city)
  const { answerMap, begin, initAnswerMap, setAnswer, submitAnswers } = useQuestionnaireAnswers()

  const { answer: questionnaire, state, reload } = useAnswer({
    queryKey: () => ['/api/member/questionnaireQuestions', { city: city.value }],
    ask: options => getQuestionnaireQuestions(city.value, options),
    forMembers: true,
    reloadsOnReturn: false,
  })
  const memberQuestions = computed(() => questionnaire.value?.questions ?? [])
  const requiredCount = computed(() => getVisibleQuestions(memberQuestions.value).length)

  /** The questions about preferences; undefined until the customer adds them. */
  const preferences = shallowRef<Question[]>()
  watch(city, () => preferences.value = undefined)
  const allQuestions = computed(() => [...memberQuestions.value, ...preferences.value ?? []])
  const visibleQuestions = computed(() => getVisibleQuestions(allQuestions.value))

  watch(questionnaire, loaded => loaded && begin(loaded.questions), { immediate: true })

  const once = oneAtATime()
  const addPreferences = () => once('preferences', async () => {
    const isWanted = stillWanted(() => city.value)
    try {
      const { questions = [] } = await getPreferenceQuestionnaire({ city: city.value }) ?? {}
      if (!isWanted())
        return
      initAnswerMap(questions)
      preferences.value = questions
    }
    catch (error) {
      console.error('获取喜好问卷失败:', error)
    }
  })

  const { answer: tasks } = useAnswer({ queryKey: ['getEnergyConfig'], ask: getEnergyConfig, forMembers: true })
  const energyHint = computed(() => {
    const { other_desc, desc_text, desc } = tasks.value?.find(({ type }) => type === EnergyTaskType.CONSUMPTION_PREFERENCE) ?? {}
    return other_desc || desc_text || `完善信息，${desc || '涨元气值'}`
  })

  const upgradePopup = ref<Pick<InstanceType<typeof MemberUpgradePopup>, 'open'>>()
  const successPopup = ref<Pick<InstanceType<typeof QuestionnaireSubmitSuccessPopup>, 'open'>>()

  function takeResult(result?: SubmitProfileResult) {
    if (!result)
      return
    user.updateMemberJoinStatus(true)
    if (result.member_updated !== false) {
      refreshOrderAccount()
      uni.$emit('member_join_complete')
    }
    uni.$emit('member_benefits_detail_refresh')
    return showResult(result)
  }

  async function showResult(result: SubmitProfileResult) {
    const { popup, role_icon } = result
    try {
      if (popup?.popup_image_url) {
        await upgradePopup.value?.open({
          title: popup.title ?? '',
          content: popup.content ?? '',
          background: popup.popup_image_url,
          buttonText: popup.button_text ?? '',
          roleIcon: role_icon,
        })
        return
      }
      if (popup)
        return successPopup.value?.open(result)
    }
    catch (error) {
      console.error(error)
    }
    queueToast('提交成功')
    goBack({ after: 1000 })
  }

  const { submit, isSending } = useSubmit(() => submitAnswers(allQuestions.value, city.value), takeResult)

  return {
    background: computed(() => questionnaire.value?.background),
    state,
    reload,
    visibleQuestions,
    answerMap,
    setAnswer,
    hasPreferences: computed(() => Boolean(preferences.value)),
    addPreferences,
    isAdding: computed(() => once.isBusy('preferences')),
    energyHint,
    /** Returns a text that names a missing answer, or undefined if there is none. */
    getGap: () => describeGap(visibleQuestions.value, answerMap.value, requiredCount.value),
    submit,
    isSending,
    upgradePopup,
    successPopup,
  }
}
