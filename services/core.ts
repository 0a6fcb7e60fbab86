import type { Buffer } from 'node:buffer'
import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import type { Chain } from './data/chain'
import type { Member } from './data/members'

export { Refusal, StatusAnswer } from './refusals'

/** What a call knows beside its body. */
export interface CallContext {
  chain: Chain
  headers: IncomingHttpHeaders
  /** Who is logged in, or nobody. */
  member?: Member
  /** Who is logged in; refuses the call when nobody is. */
  requireMember: () => Member
}

/**
 * One call of a service: takes the request body, or a GET's query, and returns the answer's `data`.
 * Each function names the fields of its own body.
 */
export type Call = (body: never, context: CallContext) => unknown

/** The calls of one service, by path; slashes at the ends and repeated ones do not count. What stands for a last "*" is given as `rest`. */
export type Calls = Record<string, Call>

/** For what does not speak in envelopes: files, the map provider, the error sink. */
export type RawService = (request: IncomingMessage, response: ServerResponse, path: string, body: Buffer, chain: Chain) => unknown

/** What a call answers to a web view in place of data. */
export class WebPage {
  constructor(readonly html: string, readonly type = 'text/html; charset=utf-8') {}
}

export const foldPath = (path: string) => path.split('/').filter(Boolean).join('/')

/** The full address of a picture, as the one who asked reaches this machine. */
export const fileUrl = ({ host }: IncomingHttpHeaders, path: string) => `http://${host}/services/files/${path}`
