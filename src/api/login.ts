import type { InferOutput } from 'valibot'
import * as v from 'valibot'
import { toNumber } from '@/utils/numeric'
import { userCenterClient } from '@/utils/request/request'
import { TOKEN_REFRESH_PATH } from '@/utils/request/services'

const filled = v.pipe(v.string(), v.nonEmpty())
const text = v.pipe(v.fallback(v.union([v.string(), v.number()]), ''), v.transform(String))
const amount = v.pipe(v.fallback(v.union([v.number(), v.string()]), 0), v.transform(value => toNumber(value)))

/** A new token and its refresh token, with their lifetimes in seconds. A lifetime that is not known is 0. */
const tokenInfoSchema = v.object({
  token_type: filled,
  token: filled,
  refresh_token: filled,
  expires_in: amount,
  refresh_token_expires_in: amount,
})

const memberSchema = v.object({
  member_id: v.pipe(v.union([filled, v.pipe(v.number(), v.minValue(1))]), v.transform(String)),
  name: text,
  mobile: text,
})

const memberAnswer = {
  /** Missing as long as the login is not bound to a member. */
  member: v.fallback(v.optional(memberSchema), undefined),
  avatar: text,
  score: amount,
  uid: v.fallback(v.optional(v.union([v.string(), v.number()])), undefined),
  /** Truthy when this call created the member. */
  is_new_user: v.optional(v.unknown()),
}

const loginSchema = v.object({ ...memberAnswer, token_info: tokenInfoSchema })
/** The answer when a login is bound to a member. If it contains no new token, the login keeps the old one. */
const bindingSchema = v.object({ ...memberAnswer, token_info: v.fallback(v.optional(tokenInfoSchema), undefined) })

export type TokenInfo = InferOutput<typeof tokenInfoSchema>
export type BindingAnswer = InferOutput<typeof bindingSchema>

/** Checks an answer, and throws if it lacks something that the login needs. The error contains none of its secrets. */
function read<Schema extends v.GenericSchema>(schema: Schema, answer: unknown): InferOutput<Schema> {
  const { success, output } = v.safeParse(schema, answer)
  if (!success)
    throw new Error('登录信息缺失')
  return output
}

interface LoginPayloads {
  /** The carrier's token for the number of the SIM card. */
  sso: { access_token: string }
  sms: { mobile: string, code: string }
  wechat: { code: string }
  apple: { authorizationCode: string, identityToken: string }
}

export type LoginKind = keyof LoginPayloads
export type LoginPayload = LoginPayloads[LoginKind]

const LOGIN_PATHS: Record<LoginKind, string> = {
  sso: 'v1/applogin/aliyunonelogin',
  sms: 'v1/applogin/smslogin',
  wechat: 'v1/applogin/wechatlogin',
  apple: '/v1/applogin/applelogin',
}

export async function postLogin(kind: LoginKind, body: object) {
  const path = LOGIN_PATHS[kind]
  if (!path)
    throw new Error('无效的登录输入')
  return read(loginSchema, await userCenterClient.post(path, body))
}

export async function postBindMobile(body: object) {
  return read(bindingSchema, await userCenterClient.post('/v1/applogin/bindmobile', body))
}

export async function postMiniProgramMember(body: object) {
  const options = { showError: false, tellNoAnswer: true }
  return read(bindingSchema, await userCenterClient.post('/api/miniprogram/registermember', body, options))
}

/** Refreshes the token. Other requests wait until a due refresh is over; this one can't, because it is the refresh. */
export async function postTokenRefresh(body: { refresh_token: string | null, device_id: string }, showError: boolean) {
  const options = { skipToken: true, showError, tellNoAnswer: false }
  return read(tokenInfoSchema, await userCenterClient.post(TOKEN_REFRESH_PATH, body, options))
}

export const postLogout = () => userCenterClient.post('v1/auth/logout')
