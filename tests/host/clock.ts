import { vi } from 'vitest'
import { isAnswerDue } from './http'

const realTimeout = setTimeout

/** What an answer sets off in the app, such as the next call, takes some turns of the event loop. */
const QUIET_TURNS = 15

/** Lets a faked clock run on; what the app then asks reaches the services and comes back. */
export async function passTime(ms: number) {
  await vi.advanceTimersByTimeAsync(ms)
  await letCallsEnd()
}

/** Waits for the app's calls and for those that follow from them, except what the services keep back on purpose. */
export async function letCallsEnd() {
  for (let quiet = 0; quiet < QUIET_TURNS; quiet = isAnswerDue() ? 0 : quiet + 1)
    await new Promise(resolve => realTimeout(resolve, 1))
}
