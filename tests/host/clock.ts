import { vi } from 'vitest'
import { isAnswerDue } from './http'

const realTimeout = setTimeout

/** How many turns of the event loop to wait for another request: after an answer, the app needs some to send it. */
const QUIET_TURNS = 15

/** Moves the fake clock forward by `ms`, then waits for the app's requests as `letCallsEnd` does. */
export async function passTime(ms: number) {
  await vi.advanceTimersByTimeAsync(ms)
  await letCallsEnd()
}

/** Waits until the app's requests and those that follow from them have ended, unless a planned fault delays them. */
export async function letCallsEnd() {
  for (let quiet = 0; quiet < QUIET_TURNS; quiet = isAnswerDue() ? 0 : quiet + 1)
    await new Promise(resolve => realTimeout(resolve, 1))
}
