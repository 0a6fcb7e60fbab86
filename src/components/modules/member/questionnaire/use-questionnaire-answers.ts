import type { AnswerMap, QuestionAnswer } from './questions'
import type { Question } from '@/api/questionnaire'
import { ref } from 'vue'
import { submitProfile } from '@/api/questionnaire'
import { QuestionControl } from '@/constants/member'
import { useUserStore } from '@/store/modules/user'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { queryClient } from '@/utils/query-client'
import { buildSubmitAnswers, getAnswerText, getSavedAnswer } from './questions'

/** The member's answers on a page, which begin with the saved ones. */
export function useQuestionnaireAnswers() {
  const user = useUserStore()
  const answerMap = ref<AnswerMap>({})

  const resetAnswerMap = () => answerMap.value = {}

  /** Sets these questions to their saved answers. Answers to other questions stay. */
  function initAnswerMap(questions: Question[]) {
    const nickname = user.userInfo?.username ?? ''
    for (const question of questions)
      setAnswer(question, getSavedAnswer(question, nickname))
  }

  /** Fills in saved answers when questions have loaded. If they load again after an expired login, new answers stay. */
  function begin(questions: Question[]) {
    initAnswerMap(questions.filter(({ question_id }) => !answerMap.value[question_id]))
  }

  function setAnswer({ question_id }: Question, answer: QuestionAnswer) {
    answerMap.value[question_id] = answer
  }

  /** Sends the answers, which may change the member's name and level. Returns nothing if the member has logged out. */
  async function submitAnswers(questions: Question[], city: string) {
    const isSameMember = stillWanted(getCustomer)
    const nameQuestion = questions.find(({ is_control }) => is_control === QuestionControl.TEXT_INPUT_CONTROL)
    const name = nameQuestion && getAnswerText(answerMap.value[nameQuestion.question_id])
    const result = await submitProfile({ city, answers: buildSubmitAnswers(questions, answerMap.value) })
    if (!isSameMember())
      return undefined
    if (name)
      user.updateUsername(name)
    queryClient.invalidateQueries({ queryKey: ['/api/member/centerInfo'] })
    return result
  }

  return { answerMap, resetAnswerMap, begin, initAnswerMap, setAnswer, submitAnswers }
}
