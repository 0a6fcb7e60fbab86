import type { QuestionControl } from '@/constants/member'
import type { CallOptions } from '@/utils/request/request'
import { toNumber, withTexts } from '@/utils/numeric'
import { listOf, recordOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export enum ChoiceType {
  SINGLE = 1,
  MULTIPLE = 2,
}

export interface QuestionOption {
  option_id: number
  option_text?: string | null
  /** 1: the member can add a text of their own, as for "other". */
  allow_input: number
  input_text?: string | null
  /** 1: part of the saved answer. */
  is_selected: number
}

export interface Question {
  question_id: number
  question_text: string
  question_desc?: string | null
  is_control: QuestionControl
  choice_type: ChoiceType
  /** 0: an answer is final. */
  is_edit: number
  is_answered: number
  /** The saved answer of a question that takes a text, a birthday or a year. */
  input_text?: string | null
  options: QuestionOption[]
}

interface QuestionnaireAnswer {
  background?: string | null
  question?: Question[] | null
}

/** Turns the flags into numbers, because the services may also send them as text. */
function readQuestion(question: Question): Question {
  const { is_control, choice_type, is_edit, is_answered, options } = question
  return {
    ...withTexts(question, 'question_text'),
    is_control: toNumber(is_control),
    choice_type: toNumber(choice_type),
    is_edit: toNumber(is_edit),
    is_answered: toNumber(is_answered),
    options: listOf(options).map(option => ({ ...option, allow_input: toNumber(option.allow_input), is_selected: toNumber(option.is_selected) })),
  }
}

async function askQuestions(path: string, body: object, options?: CallOptions) {
  const answer = await requestClient.post<QuestionnaireAnswer | null>(path, body, options)
  return { background: answer?.background, questions: listOf(answer?.question).map(readQuestion) }
}

export function getQuestionnaireQuestions(city?: string, options?: CallOptions) {
  return askQuestions('api/member/questionnaireQuestions', { city }, options)
}

/** Returns `null` if there are no questions. */
export async function getPreferenceQuestionnaire(body: { city?: string, type?: number }, options?: CallOptions) {
  const questionnaire = await askQuestions('api/member/preferenceQuestionnaire', body, options)
  return questionnaire.questions.length ? questionnaire : null
}

export interface SubmitAnswer {
  question_id: number
  is_control: QuestionControl
  option_id: number
  option_text: string
  /** The option's place, from 1; 0 stands for no answer. */
  sort_id?: number
}

export interface SubmitProfileResult {
  /** `false`: the customer had joined the member programme before. */
  member_updated?: boolean
  popup?: Partial<Record<'title' | 'content' | 'button_text' | 'popup_image_url', string | null>> | null
  role_icon?: string | null
}

export async function submitProfile(body: { city?: string, answers: SubmitAnswer[] }) {
  return recordOf(await requestClient.write<SubmitProfileResult | null>('api/member/submitProfile', body)) ?? {}
}
