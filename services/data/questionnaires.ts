import type { EnergyAccount } from './accounts'
import { gainEnergy } from './accounts'

enum Control { None = 0, Birthday = 1, Text = 2, Year = 3 }
enum Choice { Single = 1, Multiple = 2 }

interface Question {
  id: number
  text: string
  note?: string
  control?: Control
  choice?: Choice
  options: string[]
  /** The option for which the member writes a text. */
  other?: string
  /** The member can't change the answer later. */
  isFinal?: boolean
}

/** What a member answered to a question: the options, and a text where one was written. */
export type SavedAnswer = { option_id: number, text: string }[]

interface Respondent extends EnergyAccount {
  name: string
  birthday: string
  /** By the question's id. */
  answers: Map<number, SavedAnswer>
  done: Set<string>
}

const NAME = 101
const BIRTHDAY = 102
const YEAR = 103

/** The questions that a customer answers to join the member programme. */
export const PROFILE_QUESTIONS: Question[] = [
  { id: NAME, text: '昵称', control: Control.Text, options: [], other: '昵称' },
  { id: BIRTHDAY, text: '您的生日<br/>（月日）', note: '生日当月有好礼，提交后不可修改', control: Control.Birthday, options: [], other: '生日', isFinal: true },
  { id: YEAR, text: '您的出生年份', control: Control.Year, options: [], other: '年份' },
  { id: 104, text: '平时家里几个人吃饭？', options: ['就我自己', '2人', '3-4人', '5人及以上'] },
  { id: 105, text: '您最常为谁买菜？', choice: Choice.Multiple, options: ['自己', '伴侣', '孩子', '父母'], other: '其他' },
]

/** Questions about what a member likes to eat. Answering all of them brings energy once. */
export const TASTE_QUESTIONS: Question[] = [
  { id: 201, text: '您喜欢什么口味？', choice: Choice.Multiple, options: ['清淡', '鲜香', '麻辣', '酸甜'] },
  { id: 202, text: '有什么是您不吃的？', choice: Choice.Multiple, options: ['没有忌口', '香菜', '海鲜', '牛羊肉'], other: '其他' },
  { id: 203, text: '一周在家做几次饭？', options: ['几乎不做', '1-3次', '4-6次', '每天'] },
]

const JOINING_ENERGY = 30
const TASTE_ENERGY = 20

const optionsOf = ({ options, other }: Question) => other ? [...options, other] : options
const optionId = ({ id }: Question, at: number) => id * 100 + at + 1

export function questionRecord(question: Question, saved: SavedAnswer = []) {
  const { id, text, note = '', control = Control.None, choice = Choice.Single, isFinal } = question
  return {
    question_id: id,
    question_text: text,
    question_desc: note,
    is_control: control,
    choice_type: choice,
    is_edit: isFinal ? 0 : 1,
    is_answered: saved.length ? 1 : 0,
    input_text: control ? saved[0]?.text ?? '' : '',
    options: optionsOf(question).map((label, at) => {
      const chosen = saved.find(({ option_id }) => option_id === optionId(question, at))
      const isOther = label === question.other
      return { option_id: optionId(question, at), option_text: label, allow_input: isOther ? 1 : 0, input_text: isOther ? chosen?.text ?? '' : '', is_selected: chosen ? 1 : 0 }
    }),
  }
}

/** The profile answers of a member who had joined the programme before the services started. */
export function usualAnswers(name: string): Map<number, SavedAnswer> {
  const texts: Record<number, string> = { [NAME]: name, [BIRTHDAY]: '0616', [YEAR]: '1990' }
  return new Map(PROFILE_QUESTIONS.map(question => [question.id, [{ option_id: optionId(question, 0), text: texts[question.id] ?? '' }]]))
}

export const hasAnswered = ({ answers }: Pick<Respondent, 'answers'>, questions: Question[]) => questions.every(({ id }) => answers.has(id))

/** Saves new answers, except to final questions that have one already. Also updates the member's name and birthday. */
export function saveAnswers(member: Respondent, given: Map<number, SavedAnswer>) {
  for (const { id, isFinal } of [...PROFILE_QUESTIONS, ...TASTE_QUESTIONS]) {
    const answer = given.get(id)
    if (answer && !(isFinal && member.answers.has(id)))
      member.answers.set(id, answer)
  }
  const textOf = (id: number) => member.answers.get(id)?.[0].text ?? ''
  member.name = textOf(NAME) || member.name
  if (textOf(YEAR) && textOf(BIRTHDAY))
    member.birthday = textOf(YEAR) + textOf(BIRTHDAY)
}

/** Makes a customer a member of the programme. Returns the energy that this brings, 0 if they had joined before. */
export function joinProgramme(member: Respondent, at: number) {
  if (member.rank)
    return 0
  member.rank = 1
  gainEnergy(member, JOINING_ENERGY, '加入会员', at)
  return JOINING_ENERGY
}

export function rewardTastes(member: Respondent, at: number) {
  const isDone = member.done.has('tastes')
  if (isDone || !hasAnswered(member, TASTE_QUESTIONS))
    return 0
  member.done.add('tastes')
  gainEnergy(member, TASTE_ENERGY, '完善喜好', at)
  return TASTE_ENERGY
}
