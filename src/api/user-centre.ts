import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { SmsType } from '@/constants/login'
import { userCenterClient } from '@/utils/request/request'

/** Answers something non-empty when the code is on its way. */
export function sendSmsVerifyCode(mobile: string, type = SmsType.LOGIN) {
  return userCenterClient.post('v1/applogin/smsverifycode', { mobile, type }, { showError: false })
}

export interface MyInfo {
  member_id: number
  name: string
  mobile: string
  avatar: string
  /** "yyyyMMdd"; empty: not told. */
  birthday?: Numeric
  /** 0 not told, 1 male, 2 female. */
  gender?: Numeric
}

export const getMyInfo = (options?: CallOptions) => userCenterClient.post<MyInfo>('/api/my/getinfo', undefined, options)

/** Fields that are undefined stay as they are; null is sent. */
export function updateMyInfo(fields: object) {
  const given = Object.entries(fields).filter(([, value]) => value !== undefined)
  return userCenterClient.write('/api/my/updateinfo', Object.fromEntries(given))
}

export interface DeletionProof { mobile: string, code: string }

/** The code that proves that the account is the member's own. */
export function sendDeletionCode(mobile: string) {
  return userCenterClient.post('/v1/applogin/smsverifycode', { mobile, type: String(SmsType.DELETE_ACCOUNT) })
}

/** "1" checks the code, and answers the number 1 for a right one; "2" deletes the account. */
export function cancelMembership(body: DeletionProof & { type: '1' | '2' }) {
  return userCenterClient.post<unknown>('/api/user/cancelmembership', body)
}

/** Reads (`is_checked` 0) or stores (1, or the id of what was shown) that the user does not want to be asked again. */
export function updateIsShow(body: { type: string, is_checked: 0 | 1 | string, [field: string]: unknown }) {
  return userCenterClient.post<unknown>('api/user/isshow', body, { showError: false })
}

/** By default a question in passing: no answer is no news. */
export function getIsHaveUnread(options: CallOptions = { tellNoAnswer: false }) {
  return userCenterClient.post<{ is_have_unread: number }>('/api/message/ishaveunread', undefined, options)
}

/** Templates of the mini program's subscription messages. */
export function getNewTemplateId(type: string | number, options?: CallOptions) {
  return userCenterClient.post<string[]>('/api/miniprogram/getnewtemplateid', { type }, options)
}

/** Whose membership card collects the points of the member's orders. */
export const bindScoreMobile = (mobile: string) => userCenterClient.write<null>('api/member/bindscore', { mobile })

export interface VersionInfo {
  version_code: number | string
  version_name: string
  /** What is new. */
  description: string
  /** Whoever runs an older version must update; 0 or empty: nobody. */
  force_update_code: number | string | null
  /** How long a closed reminder stays away. */
  interval_days: number | string
}

export function getNewestVersion(options?: CallOptions) {
  return userCenterClient.get<VersionInfo | null>('api/version/version', undefined, options)
}
