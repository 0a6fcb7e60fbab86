import { vi } from 'vitest'

const realTimeout = setTimeout

/** Lets a faked clock run on; what the app then asks reaches the services and comes back. */
export async function passTime(ms: number) {
  await vi.advanceTimersByTimeAsync(ms)
  await letCallsEnd()
}

/** A call takes several turns of the event loop, however busy the machine is. */
export async function letCallsEnd() {
  for (let turn = 0; turn < 15; turn++)
    await new Promise(resolve => realTimeout(resolve, 1))
}
