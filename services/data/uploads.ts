import type { Buffer } from 'node:buffer'
import { randomUUID } from 'node:crypto'

/** What the object storage keeps, and who may add to it. */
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
    /** The tokens run out. */
    expireTokens: () => tokens.clear(),
  }
}
