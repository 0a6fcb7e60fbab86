import type { Buffer } from 'node:buffer'
import { randomUUID } from 'node:crypto'

/** The files in the object storage, and the tokens with which the app can upload more. */
export function createUploads() {
  const files = new Map<string, Buffer>()
  const tokens = new Set<string>()

  function issueToken() {
    const token = randomUUID()
    tokens.add(token)
    return token
  }

  return {
    files,
    issueToken,
    isTaken: (token: unknown) => typeof token === 'string' && tokens.has(token),
    /** Makes all tokens expire now. */
    expireTokens: () => tokens.clear(),
  }
}
