import type { TrackEvent } from '@/utils/tracker/event-queue'
import { useSourceStore } from './modules/source'
import { useTrackerStore } from './modules/tracker'

/** Records an event with the page, the user and the store as they are now; `undefined` leaves a field out. */
export async function recordEvent(name: string, fields: TrackEvent = {}) {
  try {
    const tracker = useTrackerStore()
    tracker.addTrackToQueue({ ...await tracker.composeParams(name), ...fields })
  }
  catch (error) {
    console.error(`埋点${name}执行失败:`, error)
  }
}

/** Records an event, and with it the part of a page from which the customer came. */
export function trackEvent(name: string, fields: TrackEvent = {}) {
  return recordEvent(name, { ...getSourceFields(), ...fields })
}

export function getSourceFields() {
  const { module_name, function_id, function_name } = useSourceStore().currentSource ?? {}
  return { module_name: module_name ?? '', function_id: function_id ?? '', function_name: function_name ?? '' }
}
