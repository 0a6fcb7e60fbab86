/*
 * Hands out two sets of questions with the member's earlier answers filled in, and takes the
 * answers back through one shared call. Submitting saves the answers on the member first, then
 * tries to join the programme and to reward the tastes, and finally picks the popup that fits the
 * outcome.
 */
import type { CallContext, Calls } from '../core'
import type { SavedAnswer } from '../data/questionnaires'
import { fileUrl } from '../core'
import { secondsOf } from '../data/orders'
import { hasAnswered, joinProgramme, PROFILE_QUESTIONS, questionRecord, rewardTastes, saveAnswers, TASTE_QUESTIONS } from '../data/questionnaires'
import { RANKS } from '../data/ranks'

export const questionnaireCalls: Calls = {
  'api/member/questionnaireQuestions': askQuestions(PROFILE_QUESTIONS),
  'api/member/preferenceQuestionnaire': askQuestions(TASTE_QUESTIONS),
  'api/member/submitProfile': submitProfile,
}

/**
 * Runs once per question set while the table above is built; the function it returns runs per
 * request and looks up that member's answers.
 */
function askQuestions(questions: typeof PROFILE_QUESTIONS) {
  return (_: object, { requireMember }: CallContext) => {
    const { answers } = requireMember()
    return { background: '', question: questions.map(question => questionRecord(question, answers.get(question.id))) }
  }
}

interface Answer {
  question_id: number
  option_id: number
  option_text: string
  /** 0: the question was not answered. An older form doesn't send this field. */
  sort_id?: number
}

function submitProfile({ answers }: { answers: Answer[] }, { requireMember, chain, headers }: CallContext) {
  const member = requireMember()
  const now = secondsOf(chain.clock.now())
  const given = new Map<number, SavedAnswer>()
  for (const { question_id, option_id, option_text, sort_id } of answers) {
    // Only an explicit 0 is skipped, so a missing sort_id counts as answered. Entries with the
    // same question_id are collected, which keeps every option of a multiple choice.
    if (sort_id !== 0)
      given.set(question_id, [...given.get(question_id) ?? [], { option_id: Number(option_id), text: option_text }])
  }
  saveAnswers(member, given)

  // The order matters: joining is tried only once the profile questions count as answered, and
  // rewardTastes runs whether or not the member joined.
  const hasJoined = hasAnswered(member, PROFILE_QUESTIONS) && joinProgramme(member, now) > 0
  const energy = rewardTastes(member, now)
  if (!hasJoined)
    return { member_updated: false, popup: { title: '提交成功', content: energy ? `元气值+${energy}` : '', button_text: '', popup_image_url: '' }, role_icon: '' }
  member.done.add('joined')
  return {
    member_updated: true,
    popup: {
      title: `恭喜您，升级为${RANKS[member.rank].rank_name}`,
      content: `已有${member.energy}元气值`,
      button_text: '查看权益',
      popup_image_url: fileUrl(headers, 'xcx/member/upgrade-card.png'),
    },
    role_icon: fileUrl(headers, 'xcx/member/role.png'),
  }
}
