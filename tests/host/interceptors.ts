type Args = Record<string, unknown>

export interface Interceptor {
  /** May change the arguments; `false` cancels the call. */
  invoke?: (args: Args) => unknown
  success?: (result: unknown) => void
  fail?: (error: unknown) => void
  complete?: (result: unknown) => void
}

/** Functions that the app runs before and after the calls of the page host. */
export function createInterceptors() {
  const interceptors = new Map<string, Interceptor[]>()
  const of = (name: string) => interceptors.get(name) ?? []

  /** Runs a call through its interceptors; a cancelled call neither succeeds nor fails. */
  async function around<Result>(name: string, args: Args, call: (args: Args) => Result | Promise<Result>): Promise<Result> {
    for (const { invoke } of of(name)) {
      if (invoke?.(args) === false)
        return new Promise(() => {})
    }
    try {
      const result = await call(args)
      of(name).forEach(({ success, complete }) => {
        success?.(result)
        complete?.(result)
      })
      return result
    }
    catch (error) {
      of(name).forEach(({ fail, complete }) => {
        fail?.(error)
        complete?.(error)
      })
      throw error
    }
  }

  const api = {
    addInterceptor: (name: string, interceptor: Interceptor) => void interceptors.set(name, [...of(name), interceptor]),
    removeInterceptor: (name: string) => void interceptors.delete(name),
  }
  return { api, around }
}
