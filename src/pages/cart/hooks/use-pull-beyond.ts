/** How far the customer has to pull, in device pixels. */
const PULL = 40

/** Calls `onPull` when the customer pulls a horizontal strip beyond its end, to open a page with all its entries. */
export function usePullBeyond(onPull: () => void) {
  let isAtEnd = false
  /** Where the finger came down while the strip was at its end. */
  let start: number | undefined

  return {
    reachEnd: () => void (isAtEnd = true),
    touch({ changedTouches }: TouchEvent) {
      start = isAtEnd ? changedTouches[0].clientX : undefined
    },
    /** After a pull in the other direction, the strip is no longer at its end. */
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
