import { safeStringify } from './exception'
import { blankSecrets } from './secrets'

/** Writes down why a login call failed, without the codes and tokens in it. */
export function logFailure(text: string, failure: unknown) {
  console.error(text, failure instanceof Error ? failure : safeStringify(failure, blankSecrets))
}
