/** Records that the ticker shows together; with no more than these it would have nothing to move on to. */
export const SEEN_AT_ONCE = 3
