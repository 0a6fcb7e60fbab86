import type { CallContext, Calls } from '../core'
import type { Member } from '../data/members'
import { SmsType } from '../../src/constants/login'
import { Refusal } from '../core'

export const profileCalls: Calls = {
  'api/my/getinfo': getProfile,
  'api/my/updateinfo': updateProfile,
  'api/user/isshow': askReminder,
  'api/member/bindscore': bindScore,
  'api/user/cancelmembership': cancelMembership,
}

function getProfile(_: object, { requireMember }: CallContext) {
  const { member_id, name, mobile, avatar, birthday, gender } = requireMember()
  return { member_id, name, mobile, avatar, birthday, gender }
}

type ProfileFields = Partial<Pick<Member, 'name' | 'avatar' | 'birthday' | 'gender'>>

function updateProfile({ name, avatar, birthday, gender }: ProfileFields, { requireMember }: CallContext) {
  const member = requireMember()
  member.name = name ?? member.name
  member.avatar = avatar ?? member.avatar
  member.birthday = birthday ?? member.birthday
  member.gender = gender ?? member.gender
}

const MOBILE = /^(?:\+86|0086)?(1[3-9]\d{9})$/

/** Sets the mobile number of the member who gets the points of this member's orders. */
function bindScore({ mobile }: { mobile: string }, { requireMember }: CallContext) {
  const [, number] = MOBILE.exec(String(mobile)) ?? []
  if (!number)
    throw new Refusal('请输入正确的手机号')
  requireMember().scoreMobile = number
}

/**
 * If `is_checked` is 0, returns whether to offer "don't remind me again". Otherwise, remembers that the member wants
 * that or, for `popad`, which advert they have seen.
 */
function askReminder({ type, is_checked }: { type: string, is_checked: number | string }, { requireMember }: CallContext) {
  const member = requireMember()
  if (type === 'popad')
    return void member.done.add(`popad ${is_checked}`)
  if (Number(is_checked) === 0)
    return member.done.has(`hide ${type}`) ? 0 : 1
  member.done.add(`hide ${type}`)
  return 1
}

/** "1" only checks the code, "2" deletes the account if the code is right. */
function cancelMembership({ mobile, code, type }: { mobile: string, code: string, type: '1' | '2' }, { requireMember, chain }: CallContext) {
  const member = requireMember()
  if (mobile !== member.mobile)
    throw new Refusal('手机号码与账号不符')
  if (type === '1')
    return chain.sms.isRight(mobile, SmsType.DELETE_ACCOUNT, code) ? 1 : 0
  chain.sms.check(mobile, SmsType.DELETE_ACCOUNT, code)
  chain.members.remove(member)
  chain.sessions.forget(member)
}
