/** Creates `setTimeout` and the like for the app: they stop when it ends, and `onError` gets what they throw. */
export function createTimers(onError: (error: unknown) => void) {
  const running = new Set<NodeJS.Timeout>()
  let isStopped = false

  const guarded = (work: (...values: unknown[]) => void) => (...values: unknown[]) => {
    try {
      work(...values)
    }
    catch (error) {
      onError(error)
    }
  }

  function start(timer: NodeJS.Timeout) {
    running.add(timer)
    if (isStopped)
      clearTimeout(timer)
    return timer
  }

  function clear(timer: NodeJS.Timeout) {
    running.delete(timer)
    clearTimeout(timer)
  }

  return {
    globals: {
      setTimeout(work: () => void, delay?: number, ...values: unknown[]) {
        const timer = start(setTimeout(() => {
          running.delete(timer)
          guarded(work)(...values)
        }, delay))
        return timer
      },
      setInterval: (work: () => void, delay?: number, ...values: unknown[]) => start(setInterval(guarded(work), delay, ...values)),
      clearTimeout: clear,
      clearInterval: clear,
    },
    stop() {
      isStopped = true
      running.forEach(clearTimeout)
    },
  }
}
