import { envelopeOf } from '@/utils/request/answer'
import { safeStringify } from './exception'
import { blankSecrets, isLoginCall } from './secrets'

/** Returns what the answer to a failed request says, as text. */
export function describeFailure(body: unknown, url: string): string {
  const { errno, errmsg } = envelopeOf(body)
  if (errmsg)
    return String(errmsg)
  // The answer to a login request may contain tokens, even if it arrives as broken text.
  if (errno !== undefined || isLoginCall(url))
    return ''
  if (typeof body === 'string')
    return body.replace(/<[^>]*>/g, ' ').replace(/\s+/g, ' ').trim()
  return safeStringify(body, blankSecrets) ?? ''
}
