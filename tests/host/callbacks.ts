/** The host's call form: callbacks when one is given, a promise otherwise. */
export interface Callbacks<Result = object> {
  success?: (result: Result) => void
  fail?: (error: { errMsg: string }) => void
  complete?: (result: Result | { errMsg: string }) => void
}

/** Runs `work` and reports its end as the host does: later, and each way once. */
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
        // Interceptors may have set it meanwhile.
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
