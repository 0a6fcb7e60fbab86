import type { Question, QuestionOption, SubmitAnswer } from '@/api/questionnaire'
import { ChoiceType } from '@/api/questionnaire'
import { QuestionControl } from '@/constants/member'

const { TIME_CONTROL, TEXT_INPUT_CONTROL, YEAR_CONTROL } = QuestionControl

/** An option that the member chose, with its label or the text that the member wrote for it. */
export interface ChosenOption {
  /** 0 if the answer is only a text, without an option. */
  option_id: number
  option_text: string
}

/** The chosen options, in the order of the taps. A text, a birthday or a year is a single entry. */
export type QuestionAnswer = ChosenOption[]

/** The answers, by the question's id. */
export type AnswerMap = Record<number, QuestionAnswer>

const trim = (text?: string | null) => text?.trim() ?? ''
const isSelected = ({ is_selected }: QuestionOption) => is_selected === 1
export const takesText = (option?: QuestionOption) => option?.allow_input === 1
const findOption = ({ options }: Question, { option_id }: ChosenOption) => options.find(option => option.option_id === option_id)

/** Whether the member has answered the question and can no longer change that. */
export const isLockedQuestion = ({ is_edit, is_answered }: Question) => is_edit === 0 && is_answered === 1

export const getVisibleQuestions = (questions: Question[]) => questions.filter(question => !isLockedQuestion(question))

/** Whether a question asks for a text, a birthday or a year instead of offering options. */
export const hasControl = ({ is_control }: Question) => [TIME_CONTROL, TEXT_INPUT_CONTROL, YEAR_CONTROL].includes(is_control)

const YEAR_WORDS = /出生|年代|哪年|哪一年|年份/

/** Whether a question asks for a year. Some offer years as ordinary options, and only their words tell. */
function isYearQuestion({ is_control, choice_type, question_text }: Question) {
  return is_control === YEAR_CONTROL || (choice_type !== ChoiceType.MULTIPLE && YEAR_WORDS.test(question_text))
}

/** Returns the question without its remark, which the services put after a line break. */
export const getTitle = ({ question_text }: Question) => question_text.split(/<\s*br\s*(?:\/\s*)?>/i)[0].trim()

export function chooseOption(option: QuestionOption): ChosenOption {
  return { option_id: option.option_id, option_text: takesText(option) ? trim(option.input_text) : option.option_text ?? '' }
}

function getYearText({ input_text, options }: Question) {
  const option = options.find(isSelected)
  const written = trim(input_text ?? option?.input_text)
  return (takesText(option) && written) || option?.option_text || trim(input_text)
}

/** Returns a text, a birthday or a year as an answer. Such an answer also names one of the question's options. */
export function answerByText(question: Question, option_text: string): QuestionAnswer {
  const { is_control, options } = question
  const option = is_control === YEAR_CONTROL
    ? options.find(one => one.option_text === option_text) ?? options.find(takesText) ?? options.find(isSelected)
    : undefined
  return [{ option_id: (option ?? options[0])?.option_id ?? 0, option_text }]
}

/** Returns the member's saved answer. Without one, a question that asks for a text gets the nickname. */
export function getSavedAnswer(question: Question, nickname: string): QuestionAnswer {
  const { is_control, options, input_text } = question
  const selected = options.filter(isSelected).map(chooseOption)
  const [first] = selected
  const withText = (option_text: string) => [{ option_id: first?.option_id ?? options[0]?.option_id ?? 0, option_text }]

  switch (is_control) {
    case TEXT_INPUT_CONTROL:
      return withText(first ? first.option_text : trim(input_text) || nickname)
    case TIME_CONTROL:
      return withText(trim(first?.option_text) || trim(input_text))
    case YEAR_CONTROL:
      return [{ option_id: first?.option_id ?? 0, option_text: getYearText(question) }]
    default:
      return question.choice_type === ChoiceType.MULTIPLE ? selected : selected.slice(0, 1)
  }
}

export const getAnswerText = (answer: QuestionAnswer = []) => answer[0]?.option_text.trim() ?? ''

/** Whether "other" was chosen without a text that says what. */
function lacksText(question: Question, answer: QuestionAnswer) {
  return answer.some(chosen => takesText(findOption(question, chosen)) && !chosen.option_text.trim())
}

export function isQuestionAnswered(question: Question, answer: QuestionAnswer = []) {
  if (hasControl(question))
    return getAnswerText(answer) !== ''
  // A chosen option may be gone, because the questions can change while the form is open.
  return answer.length > 0 && answer.every(chosen => findOption(question, chosen)) && !lacksText(question, answer)
}

export function hasIncompleteOtherText(question: Question, answer: QuestionAnswer = []) {
  return !hasControl(question) && !isYearQuestion(question) && lacksText(question, answer)
}

/**
 * Returns a text that names a question to complete before the answers can be sent, or undefined if there is none. Only
 * the first `required` questions need an answer. Those that can't be changed any more are skipped.
 */
export function describeGap(questions: Question[], answers: AnswerMap, required = questions.length) {
  const other = questions.findIndex(question => !isLockedQuestion(question) && hasIncompleteOtherText(question, answers[question.question_id]))
  if (other >= 0)
    return `请完成第${other + 1}题「其他」选项的补充信息`
  const open = questions.slice(0, required).findIndex(question => !isLockedQuestion(question) && !isQuestionAnswered(question, answers[question.question_id]))
  return open >= 0 ? `请完成第${open + 1}题` : undefined
}

/** Returns the answers as the services expect them. A question without an answer is included, with a `sort_id` of 0. */
export function buildSubmitAnswers(questions: Question[], answers: AnswerMap): SubmitAnswer[] {
  return questions.flatMap((question) => {
    const { question_id, is_control, options } = question
    const answer = answers[question_id]
    const firstId = options[0]?.option_id ?? 0
    if (!isQuestionAnswered(question, answer))
      return [{ question_id, is_control, option_id: firstId, option_text: '', sort_id: 0 }]
    if (hasControl(question))
      return [{ question_id, is_control, option_id: answer[0].option_id || firstId, option_text: getAnswerText(answer), sort_id: 1 }]
    return answer.map(chosen => ({ question_id, is_control, ...chosen, sort_id: options.findIndex(({ option_id }) => option_id === chosen.option_id) + 1 }))
  })
}
