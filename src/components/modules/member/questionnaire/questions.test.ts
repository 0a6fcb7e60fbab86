import type { Question } from '@/api/questionnaire'
import { describe, expect, it } from 'vitest'
import { ChoiceType } from '@/api/questionnaire'
import { QuestionControl } from '@/constants/member'
import { answerByText, buildSubmitAnswers, describeGap, getSavedAnswer, getTitle } from './questions'

const { TIME_CONTROL, TEXT_INPUT_CONTROL, YEAR_CONTROL } = QuestionControl

/** Returns a question with two options and an "other". `selected`: the indexes of the saved options. */
function ask(fields: Partial<Question> = {}, selected: number[] = [], written = ''): Question {
  const options = ['甲', '乙', '其他'].map((option_text, at) =>
    ({ option_id: at + 11, option_text, allow_input: at === 2 ? 1 : 0, input_text: at === 2 ? written : '', is_selected: selected.includes(at) ? 1 : 0 }))
  return { question_id: 1, question_text: '问题', is_control: QuestionControl.NO_CONTROL, choice_type: ChoiceType.SINGLE, is_edit: 1, is_answered: 0, options, ...fields }
}

const MULTIPLE = { choice_type: ChoiceType.MULTIPLE }

it('shows of a question what stands before its first line break', () => {
  expect(getTitle(ask({ question_text: ' 您的生日 < BR / >（月日）<br>' }))).toBe('您的生日')
})

describe('saved answers', () => {
  it.each([
    ['a nickname: the one in use, when none was saved', ask({ is_control: TEXT_INPUT_CONTROL, input_text: ' ' }), [[11, '小禾']]],
    ['a nickname that was saved', ask({ is_control: TEXT_INPUT_CONTROL }, [2], ' 阿月 '), [[13, '阿月']]],
    ['a birthday of the question itself', ask({ is_control: TIME_CONTROL, input_text: '0229' }), [[11, '0229']]],
    ['a year of one\'s own', ask({ is_control: YEAR_CONTROL, input_text: '1975' }, [2]), [[13, '1975']]],
    ['a year that is an option', ask({ is_control: YEAR_CONTROL, input_text: '1975' }, [1]), [[12, '乙']]],
    ['one option', ask({}, [1]), [[12, '乙']]],
    ['several, with a text', ask(MULTIPLE, [0, 2], '丙'), [[11, '甲'], [13, '丙']]],
    ['none', ask(), []],
  ])('%s', (_, question, answer) => {
    expect(getSavedAnswer(question, '小禾').map(({ option_id, option_text }) => [option_id, option_text])).toEqual(answer)
  })
})

describe('what is missing', () => {
  const other = [{ option_id: 13, option_text: ' ' }]
  const OTHER_TEXT = '请完成第1题「其他」选项的补充信息'
  it.each([
    ['no answer', ask(), [], '请完成第1题'],
    ['"other" without a text', ask(), other, OTHER_TEXT],
    ['"other" among several', ask(MULTIPLE), [{ option_id: 11, option_text: '甲' }, ...other], OTHER_TEXT],
    ['"other" for a year', ask({ question_text: '您出生于' }), other, '请完成第1题'],
    ['several options for years', ask({ ...MULTIPLE, question_text: '孩子出生的年代' }), [{ option_id: 11, option_text: '甲' }], undefined],
    ['an option that is gone', ask(), [{ option_id: 99, option_text: '丁' }], '请完成第1题'],
    ['"other" without a text that can\'t be changed', ask({ is_edit: 0, is_answered: 1 }), other, undefined],
    ['a blank name', ask({ is_control: TEXT_INPUT_CONTROL }), [{ option_id: 11, option_text: ' ' }], '请完成第1题'],
  ])('%s', (_, question, answer, gap) => {
    expect(describeGap([question], { 1: answer })).toBe(gap)
  })

  it('is told of "other" texts first, and of optional questions not at all', () => {
    const questions = [1, 2, 3].map(question_id => ask({ question_id }))
    expect(describeGap(questions, { 1: [], 2: [], 3: other }, 1)).toBe('请完成第3题「其他」选项的补充信息')
    expect(describeGap(questions, { 1: [{ option_id: 11, option_text: '甲' }] }, 1)).toBeUndefined()
  })
})

it('sends each option in the order of the taps, and says so where there is no answer', () => {
  const questions = [ask(MULTIPLE), ask({ question_id: 2 }), ask({ question_id: 3, is_control: YEAR_CONTROL })]
  const answers = buildSubmitAnswers(questions, {
    1: [{ option_id: 13, option_text: '丙' }, { option_id: 11, option_text: '甲' }],
    3: answerByText(questions[2], '1975'),
  })
  expect(answers.map(({ question_id, option_id, option_text, sort_id }) => [question_id, option_id, option_text, sort_id])).toEqual([
    [1, 13, '丙', 3],
    [1, 11, '甲', 1],
    [2, 11, '', 0],
    [3, 13, '1975', 1],
  ])
})
