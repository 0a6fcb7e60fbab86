import { envelopeOf } from '@/utils/request/answer'
import { safeStringify } from './exception'
import { blankSecrets, isLoginCall } from './secrets'

/** What the failed answer of a call says. */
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
