import { safeStringify } from '@/utils/report'
import { blankSecrets, isLoginCall } from '@/utils/report/secrets'

export enum ResponseCode {
  /** `errno` of a successful answer. */
  SUCCESS = '0',
  FAILED = 1,
  /** HTTP status: the service does not take the token, or asks for one. */
  TOKEN_INVALID = 401,
  /** HTTP status: the token has to be refreshed. */
  TOKEN_REFRESH = 432,
}

/** The body of every service's answer. */
export interface ApiResponse<Data = unknown> {
  errno: string
  errmsg: string
  data: Data
}

const STATUS_TEXTS: Record<number, string> = {
  400: '请求参数错误',
  403: '拒绝访问',
  404: '请求的资源不存在',
  500: '服务器内部错误',
  501: '服务未实现',
  502: '网关错误',
  503: '服务不可用',
  504: '网关超时',
}

/** The fields of an answer; an error page has none. */
export function envelopeOf(body: unknown): Partial<ApiResponse> {
  return typeof body === 'object' && body !== null ? body : {}
}

export function isSuccessBody<Data>(body: unknown): body is ApiResponse<Data> {
  return envelopeOf(body).errno === ResponseCode.SUCCESS
}

/** What the failed answer of a call says, for the error report. */
export function describeFailure(body: unknown, url: string): string {
  const { errno, errmsg } = envelopeOf(body)
  if (errmsg)
    return String(errmsg)
  // What should have been tokens may arrive as broken text.
  if (errno !== undefined || isLoginCall(url))
    return ''
  if (typeof body === 'string')
    return body.replace(/<[^>]*>/g, ' ').replace(/\s+/g, ' ').trim()
  return safeStringify(body, blankSecrets) ?? ''
}

export function showRequestToast(title: string) {
  uni.showToast({ title, icon: 'none', duration: 2500 })
}

export function showStatusError(status: number, errmsg?: string) {
  const text = STATUS_TEXTS[status] ?? `请求错误(${status})`
  showRequestToast(errmsg ? `${text}: ${errmsg}` : text)
}

/** The service said no. A lost connection or a broken service says nothing about the call itself. */
export function isRefusal(failure: unknown) {
  if (typeof failure !== 'object' || failure === null)
    return false
  if ('statusCode' in failure)
    return Number(failure.statusCode) >= 400 && Number(failure.statusCode) < 500
  return 'errno' in failure && String(failure.errno) !== ResponseCode.SUCCESS
}

export const isTimeout = (errMsg = '') => /time ?out/.test(errMsg)

/** No answer came, and not for want of time: of that the client tells nothing. */
export function isConnectionLost(failure: unknown) {
  return typeof failure === 'object' && failure !== null
    && 'errMsg' in failure && !('statusCode' in failure) && !isTimeout(String(failure.errMsg))
}
