import { isSimulated } from './build'

/**
 * The phone that the browser preview and the tests pretend to be.
 *
 * A service of the phone that a browser lacks names what it can answer here; the preview's
 * panel shows the names and lets a tester choose. The real builds drop all of it.
 */
export interface Simulation {
  name: string
  label: string
  /** What can be chosen; the first one holds until something else is set. */
  choices: readonly string[]
}

type Listener = (payload: unknown) => void

const STORAGE_KEY = 'simulator'
const simulations = new Map<string, Simulation>()
const listeners = new Map<string, Set<Listener>>()
const chosen: Record<string, string> = (isSimulated && uni.getStorageSync(STORAGE_KEY)) || {}

export const simulator = {
  list: () => [...simulations.values()].map(simulation => ({ ...simulation, chosen: simulator.get(simulation.name) })),
  events: () => [...listeners.keys()],
  get: (name: string) => chosen[name] ?? simulations.get(name)?.choices[0] ?? '',
  /** Takes any text, so that a test can give an answer that the panel does not offer. */
  set(name: string, value: string) {
    chosen[name] = value
    uni.setStorageSync(STORAGE_KEY, chosen)
    simulator.raise(name, value)
  },
  /** Something happens on the phone: a push message arrives, a shortcut is tapped. */
  raise: (event: string, payload?: unknown) => listeners.get(event)?.forEach(listener => listener(payload)),
}

/** Declares a simulated service; the result reads its present answer. */
export function simulated(name: string, label: string, choices: readonly string[]) {
  simulations.set(name, { name, label, choices })
  return () => simulator.get(name)
}

/** Listens to an event of the simulated phone; the result stops listening. */
export function onSimulated(event: string, listener: Listener) {
  const set = listeners.get(event) ?? new Set()
  listeners.set(event, set.add(listener))
  return () => void set.delete(listener)
}

if (isSimulated) {
  // Read by `index.html` before the app starts, so it changes with the next start.
  simulated('phone', '手机系统（重新打开后生效）', ['Android', 'iPhone'])
  // The panel stands in another frame and reaches the phone here; the journeys also ask for the open pages.
  Object.assign(globalThis, { simulator, getCurrentPages })
}
