/** How a call of the page host reports its end. If none of these callbacks is given, the call returns a promise. */
export interface Callbacks<Result = object> {
  success?: (result: Result) => void
  fail?: (error: { errMsg: string }) => void
  complete?: (result: Result | { errMsg: string }) => void
}

/** Makes a call of the page host from `work`. As on a phone, it never ends at once, and runs a callback only once. */
export function hostCall<Options extends Callbacks<Result>, Result extends object>(
  name: string,
  work: (options: Options) => Result | Promise<Result>,
) {
  return (given = {} as Options) => {
    const options = { ...given }
    const wantsCallbacks = Boolean(options.success || options.fail || options.complete)
    const run = Promise.resolve().then(() => work(options)).then(result => ({ errMsg: `${name}:ok`, ...result }))
    if (!wantsCallbacks) {
      return run.catch((error) => {
        const failed = failure(name, error)
        // An interceptor may have added `fail` to the options meanwhile.
        options.fail?.(failed)
        throw failed
      })
    }

    run.then(
      (result) => {
        options.success?.(result)
        options.complete?.(result)
      },
      (error) => {
        const failed = failure(name, error)
        options.fail?.(failed)
        options.complete?.(failed)
      },
    )
  }
}

function failure(name: string, error: unknown) {
  return {
    errMsg: `${name}:fail ${error instanceof Error ? error.message : String(error)}`,
  }
}
