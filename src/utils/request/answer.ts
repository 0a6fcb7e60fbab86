export enum ResponseCode {
  /** `errno` of a successful answer. */
  SUCCESS = '0',
  FAILED = 1,
  /** HTTP status: the service does not take the token, or asks for one. */
  TOKEN_INVALID = 401,
  /** HTTP status: the token has to be refreshed. */
  TOKEN_REFRESH = 432,
}

/** The body of every service's answer. */
export interface ApiResponse<Data = unknown> {
  errno: string
  errmsg: string
  data: Data
}

/** The fields of an answer; an error page has none. */
export function envelopeOf<Data = unknown>(body: unknown): Partial<ApiResponse<Data>> {
  return typeof body === 'object' && body !== null ? body : {}
}

/** The rows of an answer: some services write an empty list as null, or as an empty text or record. */
export const listOf = <Row>(answer?: Row[] | null) => Array.isArray(answer) ? answer : []

/** Reads the named fields of an answer as lists; where nothing was answered they are empty. */
export function withLists<Answer extends object>(answer: Answer | null | undefined, ...fields: (keyof Answer)[]): Answer {
  return Object.assign({ ...answer } as Answer, Object.fromEntries(fields.map(field => [field, listOf(answer?.[field] as unknown[])])))
}

/** One record of an answer: some services write "none" as null, or as an empty text, list or record. */
export function recordOf<Item extends object>(answer?: Item | never[] | null) {
  return answer && !Array.isArray(answer) && Object.keys(answer).length ? answer : undefined
}

export function isSuccessBody<Data>(body: unknown): body is ApiResponse<Data> {
  return envelopeOf(body).errno === ResponseCode.SUCCESS
}
