import { ResponseCode } from './answer'

/** Request time-out and too many requests: they say when a call came, not whether it is allowed. */
const STATUSES_OF_TIME = [408, 429]

/** The service said no. A lost connection or a broken service says nothing about the call itself. */
export function isRefusal(failure: unknown) {
  if (typeof failure !== 'object' || failure === null)
    return false
  if ('statusCode' in failure) {
    const status = Number(failure.statusCode)
    return status >= 400 && status < 500 && !STATUSES_OF_TIME.includes(status)
  }
  return 'errno' in failure && String(failure.errno) !== ResponseCode.SUCCESS
}

export const isTimeout = (errMsg = '') => /time ?out/.test(errMsg)
