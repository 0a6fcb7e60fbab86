import { inTime } from './in-time'

/** The longest wait for an opening, in ms. The page host may never answer. */
const LONGEST_TURN = 3000
let lastTurn: Promise<unknown> = Promise.resolve()

/**
 * Opens a page after the one before it has opened: while the phone app's page host prepares a page, as at the start, it
 * drops every other opening without an answer. Not for taps: a late page would disturb a customer who has moved on.
 */
export function inTurn<Result>(open: () => Promise<Result>): Promise<Result> {
  const result = lastTurn.then(open)
  lastTurn = lastTurn.then(() => inTime(result, LONGEST_TURN, '页面仍在打开')).catch(console.warn)
  return result
}
