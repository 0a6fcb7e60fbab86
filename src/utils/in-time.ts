/** Settles like the promise, or rejects with `text` if that takes too long. A later outcome is ignored. */
export function inTime<Value>(promise: Promise<Value>, milliseconds: number, text: string): Promise<Value> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(text)), milliseconds)
    promise.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
