import type { ApiResponse } from './answer'
import { envelopeOf, ResponseCode } from './answer'

/** Request time-out and too many requests: they say when a call came, not whether it is allowed. */
const STATUSES_OF_TIME = [408, 429]

/** The service said no. A lost connection, a broken service or a gateway's own page say nothing about the call itself. */
export function isRefusal(failure: unknown) {
  if (typeof failure !== 'object' || failure === null)
    return false
  if ('statusCode' in failure) {
    const status = Number(failure.statusCode)
    if (status === ResponseCode.TOKEN_INVALID || status === ResponseCode.TOKEN_REFRESH)
      return true
    return refusalOf(failure).errno !== undefined && status >= 400 && status < 500 && !STATUSES_OF_TIME.includes(status)
  }
  return 'errno' in failure && String(failure.errno) !== ResponseCode.SUCCESS
}

export const isTimeout = (errMsg = '') => /time ?out/.test(errMsg)

/** What the service said of a call that failed, in whichever form it came; nothing when there was no answer. */
export function refusalOf<Data = unknown>(failure: unknown): Partial<ApiResponse<Data>> {
  const body = envelopeOf<Data>(failure)
  const { errno, errmsg, data } = body.errno === undefined ? envelopeOf<Data>(body.data) : body
  return { errno: errno === undefined ? undefined : String(errno), errmsg, data }
}

/** For a refusal that brings no text of its own. */
export const UNEXPLAINED = '出错啦，请稍后再试TnT'

/** Also of a gateway, whose page is no answer of the service. The host's own failures have words in place of a status. */
export function hasAnswer(failure: unknown) {
  if (typeof failure !== 'object' || failure === null)
    return failure !== undefined
  return 'statusCode' in failure || !('errMsg' in failure || failure instanceof Error)
}

/** The words for a failed call that its place tells itself: none for a lost connection, of which the client has told. */
export const wordsFor = (failure: unknown, usual = UNEXPLAINED) => hasAnswer(failure) ? refusalOf(failure).errmsg || usual : ''
