import type { Calls } from '../core'

export const trackCalls: Calls = {
  'api/applog/take': (events: Record<string, unknown>[], { chain }) => void chain.trackedEvents.push(...events),
}
