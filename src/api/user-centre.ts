import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { SmsType } from '@/constants/login'
import { userCenterClient } from '@/utils/request/request'

/** Sends a code by SMS. An empty answer means that none was sent. */
export function sendSmsVerifyCode(mobile: string, type = SmsType.LOGIN) {
  return userCenterClient.post('v1/applogin/smsverifycode', { mobile, type }, { showError: false })
}

export interface MyInfo {
  member_id: number
  name: string
  mobile: string
  avatar: string
  /** "yyyyMMdd"; empty if the member has not given it. */
  birthday?: Numeric
  /** 0: not given, 1: male, 2: female. */
  gender?: Numeric
}

export const getMyInfo = (options?: CallOptions) => userCenterClient.post<MyInfo>('/api/my/getinfo', undefined, options)

/** Changes only the given fields: those that are undefined are not sent, but null is. */
export function updateMyInfo(fields: object) {
  const given = Object.entries(fields).filter(([, value]) => value !== undefined)
  return userCenterClient.write('/api/my/updateinfo', Object.fromEntries(given))
}

export interface DeletionProof { mobile: string, code: string }

/** Sends the code with which the member proves that the account is theirs. */
export function sendDeletionCode(mobile: string) {
  return userCenterClient.post('/v1/applogin/smsverifycode', { mobile, type: String(SmsType.DELETE_ACCOUNT) })
}

/** `type` "1" only checks the code: the answer is the number 1 if it is right. `type` "2" deletes the account. */
export function cancelMembership(body: DeletionProof & { type: '1' | '2' }) {
  return userCenterClient.post<unknown>('/api/user/cancelmembership', body)
}

/**
 * `is_checked` 0 asks whether a popup should offer "don't show this again". 1, or the id of the advert that was shown,
 * stores that the popup needn't come again.
 */
export function updateIsShow(body: { type: string, is_checked: 0 | 1 | string, [field: string]: unknown }) {
  return userCenterClient.post<unknown>('api/user/isshow', body, { showError: false })
}

/** By default, the app doesn't tell the customer if no answer comes, because they are not waiting for it. */
export function getIsHaveUnread(options: CallOptions = { tellNoAnswer: false }) {
  return userCenterClient.post<{ is_have_unread: number }>('/api/message/ishaveunread', undefined, options)
}

/** Returns the ids of the mini program's message templates for one `SubscribeMessageType`. */
export function getNewTemplateId(type: string | number, options?: CallOptions) {
  return userCenterClient.post<string[]>('/api/miniprogram/getnewtemplateid', { type }, options)
}

/** Stores the mobile number whose membership card gets the points of the member's orders. */
export const bindScoreMobile = (mobile: string) => userCenterClient.write<null>('api/member/bindscore', { mobile })

export interface VersionInfo {
  version_code: number | string
  version_name: string
  /** What is new. */
  description: string
  /** Customers with a version below this `version_code` must update; 0 or empty if nobody has to. */
  force_update_code: number | string | null
  /** For how many days the update reminder stays away after the customer has closed it. */
  interval_days: number | string
}

export function getNewestVersion(options?: CallOptions) {
  return userCenterClient.get<VersionInfo | null>('api/version/version', undefined, options)
}
