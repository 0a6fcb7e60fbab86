import { safeStringify } from './exception'
import { blankSecrets } from './secrets'

/** Logs why a login request has failed, without the codes and tokens in it. */
export function logFailure(text: string, failure: unknown) {
  console.error(text, failure instanceof Error ? failure : safeStringify(failure, blankSecrets))
}
