/** The promise's outcome, or an error of that text when it takes longer; what comes later counts for nothing. */
export function inTime<Value>(promise: Promise<Value>, milliseconds: number, text: string): Promise<Value> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(text)), milliseconds)
    promise.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
