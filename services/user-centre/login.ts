/*
 * Logs members in by text code, carrier token, WeChat or Apple account, or the mini program's
 * phone button. Logins by number go through `members.join`, which yields the member and whether
 * they are new, and then open a session. A login by account may open a session that has no member
 * yet; `bindMobile` completes it later through `bindLogin`, which also links the account to the
 * member. `describe` shapes the member's data in these answers.
 */
import type { CallContext, Calls } from '../core'
import type { Member } from '../data/members'
import { SmsType } from '../../src/constants/login'
import { Refusal, StatusAnswer } from '../core'

export const loginCalls: Calls = {
  'v1/applogin/smsverifycode': sendCode,
  'v1/applogin/smslogin': loginBySms,
  'v1/applogin/aliyunonelogin': loginByCarrier,
  'v1/applogin/wechatlogin': ({ code }: { code: string }, context) => loginByAccount('wechat', code, context),
  'v1/applogin/applelogin': ({ identityToken }: { identityToken: string }, context) => loginByAccount('apple', identityToken, context),
  'v1/applogin/bindmobile': bindMobile,
  'api/miniprogram/registermember': registerFromMiniProgram,
}

function sendCode({ mobile, type }: { mobile: string, type: number | string }, { chain }: CallContext) {
  chain.sms.send(mobile, Number(type))
  return { mobile }
}

function loginBySms({ mobile, code }: { mobile: string, code: string }, { chain }: CallContext) {
  // Has to come before `join`, so that a wrong code neither creates a member nor opens a session.
  chain.sms.check(mobile, SmsType.LOGIN, code)
  return loginByNumber(mobile, chain)
}

/** Here, unlike with the real carrier, the token itself contains the SIM card's number. */
function loginByCarrier({ access_token }: { access_token: string }, { chain }: CallContext) {
  return loginByNumber(numberIn(access_token), chain)
}

/** Here, the account is recognised by the code or token itself, which can therefore be used again. */
function loginByAccount(kind: 'wechat' | 'apple', credential: string, { chain }: CallContext) {
  // An empty credential would give every such caller the same account key.
  if (!credential)
    throw new Refusal('授权已失效，请重试')
  // The prefix keeps a WeChat code and an Apple token with equal text apart.
  const account = `${kind}:${credential}`
  const member = chain.members.accounts.get(account)
  // On the first login with an account, `member` is undefined: the session then holds the account
  // alone, and the answer has an empty `member`.
  return { token_info: chain.sessions.open({ member, account }), ...describe(member) }
}

/** Binds a login that has no member yet to a mobile number, or gives a member a new number. */
function bindMobile({ mobile, code }: { mobile: string, code: string }, { chain, headers }: CallContext) {
  const login = chain.sessions.loginOf(headers.authorization)
  if (!login)
    throw new StatusAnswer(401, '请先登录')
  const owner = chain.members.byMobile(mobile)
  // Only a login that already has a member is refused here. One without a member may use a number
  // that is taken, and is then joined to that number's owner.
  if (login.member && owner && owner !== login.member)
    throw new Refusal('该手机号已绑定其他账号')

  // Nothing is changed until the code is accepted.
  chain.sms.check(mobile, SmsType.BIND_MOBILE, code)
  if (login.member) {
    login.member.mobile = mobile
    return describe(login.member)
  }
  return bindLogin(login, mobile, chain)
}

/** Here, unlike in WeChat, the code of the phone-number button itself contains the number. */
function registerFromMiniProgram({ code, js_code }: { code: string, js_code: string }, { chain, headers }: CallContext) {
  const mobile = numberIn(code)
  const login = chain.sessions.loginOf(headers.authorization)
  // An existing login is completed in place and gets no new token.
  if (login)
    return bindLogin(login, mobile, chain)
  const fresh = { account: `wechat:${js_code}` }
  // The order matters: `bindLogin` writes the member into `fresh`, and only then does `open`
  // receive it. The other way round, the session would be opened without a member.
  return { ...bindLogin(fresh, mobile, chain), token_info: chain.sessions.open(fresh) }
}

/**
 * Changes the login object that it is given; callers rely on that as well as on the answer.
 */
function bindLogin(login: { member?: Member, account?: string }, mobile: string, chain: CallContext['chain']) {
  const { member, isNew } = chain.members.join(mobile)
  login.member = member
  // Lets the next `loginByAccount` with this account find the member. Logins by number have no
  // account to remember.
  if (login.account)
    chain.members.accounts.set(login.account, member)
  return describe(member, isNew)
}

function loginByNumber(mobile: string, chain: CallContext['chain']) {
  const { member, isNew } = chain.members.join(mobile)
  return { token_info: chain.sessions.open({ member }), ...describe(member, isNew) }
}

function numberIn(credential: string) {
  // Takes the first run of 11 digits that looks like a mainland mobile number, wherever it stands
  // in the text. Without a match, `exec` gives null, and the empty array leaves `number`
  // undefined.
  const [number] = /1[3-9]\d{9}/.exec(credential) ?? []
  if (!number)
    throw new Refusal('获取手机号码失败，请使用其他方式登录')
  return number
}

/**
 * Without a member, the answer is just an empty `member` object, with no points, avatar or
 * `is_new_user`.
 */
function describe(member?: Member, isNew = false) {
  if (!member)
    return { member: {} }
  const { member_id, name, mobile, avatar, score, uid } = member
  return { member: { member_id, name, mobile }, avatar, score, uid, is_new_user: isNew ? 1 : 0 }
}
