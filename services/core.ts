import type { Buffer } from 'node:buffer'
import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import type { Chain } from './data/chain'
import type { Member } from './data/members'

export { Refusal, StatusAnswer } from './refusals'

/** What a call can use besides its body. */
export interface CallContext {
  chain: Chain
  headers: IncomingHttpHeaders
  /** The member who is logged in, if any. */
  member?: Member
  /** Returns the member who is logged in, or refuses the call if there is none. */
  requireMember: () => Member
}

/**
 * One call of a service: takes the request body, or a GET's query, and returns the answer's `data`.
 * Each function names the fields of its own body.
 */
export type Call = (body: never, context: CallContext) => unknown

/**
 * The calls of one service, by path. Slashes at the ends and repeated ones don't matter. If a path ends with "*", the
 * call gets the text in its place as `rest`.
 */
export type Calls = Record<string, Call>

/** A service whose answers have no `errno` and `data` around them, such as the files and the map provider. */
export type RawService = (request: IncomingMessage, response: ServerResponse, path: string, body: Buffer, chain: Chain) => unknown

/** A page or picture that a call answers with instead of data. */
export class WebPage {
  constructor(readonly html: string, readonly type = 'text/html; charset=utf-8') {}
}

export const foldPath = (path: string) => path.split('/').filter(Boolean).join('/')

/** The full address of a file, on the host under which the caller has reached this machine. */
export const fileUrl = ({ host }: IncomingHttpHeaders, path: string) => `http://${host}/services/files/${path}`
