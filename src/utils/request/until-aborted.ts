/** Settles like the promise, or rejects without a reason when the signal aborts. `stop` then ends the work itself. */
export function untilAborted<Value>(promise: Promise<Value>, signal?: AbortSignal, stop?: () => void): Promise<Value> {
  if (!signal)
    return promise
  return new Promise((resolve, reject) => {
    function abort() {
      reject()
      stop?.()
    }
    if (signal.aborted)
      abort()
    signal.addEventListener('abort', abort)
    promise.then(resolve, reject).finally(() => signal.removeEventListener('abort', abort))
  })
}
