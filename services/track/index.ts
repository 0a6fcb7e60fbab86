/*
 * Stores a batch of app events in `chain.trackedEvents` and logs one line for each; a batch of
 * more than 50 is refused whole.
 */
import type { CallContext, Calls } from '../core'
import { Refusal } from '../core'

export const trackCalls: Calls = {
  'api/applog/take': takeEvents,
}

const MOST = 50

function takeEvents(events: Record<string, unknown>[], { chain }: CallContext) {
  if (!Array.isArray(events) || events.length > MOST)
    throw new Refusal('日志格式错误')
  chain.trackedEvents.push(...events)
  events.forEach(({ type, route }) => chain.log(`event ${type} on ${route || 'no page'}`))
}
