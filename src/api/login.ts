import { userCenterClient } from '@/utils/request/request'
import { TOKEN_REFRESH_PATH } from '@/utils/request/services'

/** A new token pair; lifetimes in seconds. */
export interface TokenInfo {
  token_type: string
  token: string
  refresh_token: string
  expires_in: number
  refresh_token_expires_in: number
}

interface MemberRecord {
  member_id: string | number
  name: string
  mobile: string
}

/** Absent or without fields while the login belongs to no member yet. */
type PossibleMember = MemberRecord | { member_id?: undefined }

export interface LoginAnswer {
  /** Missing when the login keeps the token it has. */
  token_info?: TokenInfo
  member?: PossibleMember
  avatar: string
  score: number
  uid: string
  /** Truthy when this call created the member. */
  is_new_user?: unknown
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
  return userCenterClient.post<LoginAnswer & { token_info: TokenInfo }>(path, body)
}

export const postBindMobile = (body: object) => userCenterClient.post<LoginAnswer>('/v1/applogin/bindmobile', body)

export function postMiniProgramMember(body: object) {
  return userCenterClient.post<LoginAnswer>('/api/miniprogram/registermember', body, { showError: false, tellNoAnswer: true })
}

/** Goes out without waiting for a refresh: it is the refresh. */
export function postTokenRefresh(body: { refresh_token: string | null, device_id: string }, showError: boolean) {
  return userCenterClient.post<TokenInfo>(TOKEN_REFRESH_PATH, body, { skipToken: true, showError, tellNoAnswer: false })
}

export const postLogout = () => userCenterClient.post('v1/auth/logout')
