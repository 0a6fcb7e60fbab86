import { createMembers } from './members'
import { createSessions } from './sessions'

/** The whole state of the chain: seeded at each start, kept in memory. */
export function createChain(log: (line: string) => void) {
  return {
    log,
    members: createMembers(),
    sessions: createSessions(),
    /** What the tracking service received, in order. */
    trackedEvents: [] as Record<string, unknown>[],
    /** What the error-reporting service received: the envelopes as text. */
    errorReports: [] as string[],
  }
}

export type Chain = ReturnType<typeof createChain>
