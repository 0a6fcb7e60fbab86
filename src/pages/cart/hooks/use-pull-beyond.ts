/** In device pixels. */
const PULL = 40

interface Touches { changedTouches: [{ clientX: number }] }

/** For a strip whose rest has a page of its own: pulled on beyond its end, it leads there. */
export function usePullBeyond(onPull: () => void) {
  let isAtEnd = false
  /** Where the finger came down while the strip was at its end. */
  let start: number | undefined

  return {
    reachEnd: () => void (isAtEnd = true),
    /** A pull to the other side leaves the end. */
    touch({ changedTouches: [{ clientX }] }: Touches) {
      start = isAtEnd ? clientX : undefined
    },
    release({ changedTouches: [{ clientX }] }: Touches) {
      if (start === undefined)
        return
      if (start - clientX >= PULL)
        onPull()
      else if (clientX > start)
        isAtEnd = false
    },
  }
}
