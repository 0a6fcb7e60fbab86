/** The longest that a wheel turns on after it was let go. */
const LONGEST_SPIN = 1500

/** A turning wheel tells where it stands only when it has stopped: what depends on it waits for that. */
export function useStandstill() {
  let standing = Promise.resolve()
  let stop = () => {}

  function hold() {
    standing = new Promise(resolve => stop = resolve)
  }

  const release = () => void setTimeout(stop, LONGEST_SPIN)

  return { standstill: () => standing, hold, release, stop: () => stop() }
}
