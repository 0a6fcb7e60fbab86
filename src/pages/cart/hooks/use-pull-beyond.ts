/** In device pixels. */
const PULL = 40

/** For a strip whose rest has a page of its own: pulled on beyond its end, it leads there. */
export function usePullBeyond(onPull: () => void) {
  let isAtEnd = false
  /** Where the finger came down while the strip was at its end. */
  let start: number | undefined

  return {
    reachEnd: () => void (isAtEnd = true),
    /** A pull to the other side leaves the end. */
    touch({ changedTouches }: TouchEvent) {
      start = isAtEnd ? changedTouches[0].clientX : undefined
    },
    release({ changedTouches }: TouchEvent) {
      if (start === undefined)
        return
      const { clientX } = changedTouches[0]
      if (start - clientX >= PULL)
        onPull()
      else if (clientX > start)
        isAtEnd = false
    },
  }
}
