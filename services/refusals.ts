/** A service's "no": HTTP 200 with an `errno` other than "0". */
export class Refusal extends Error {
  constructor(readonly errmsg: string, readonly errno = '1', readonly data: unknown = null) {
    super(errmsg)
  }
}

/** An answer by HTTP status: 401 for a refused token, 432 for one to refresh. */
export class StatusAnswer extends Error {
  constructor(readonly status: number, readonly errmsg: string) {
    super(errmsg)
  }
}
