import { isSimulated } from './build'

/**
 * A service that phones have and browsers lack, such as the position. The browser preview and the tests simulate it:
 * the panel beside the preview shows what it can answer, and lets a tester choose. The real builds leave all this out.
 */
export interface Simulation {
  name: string
  label: string
  /** The answers that can be chosen. The first one is given until another is set. */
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
  /** Makes something happen on the simulated phone, such as a push message or a tap on the shortcut. */
  raise: (event: string, payload?: unknown) => listeners.get(event)?.forEach(listener => listener(payload)),
}

/** Declares a simulated service. Returns a function that reads the service's current answer. */
export function simulated(name: string, label: string, choices: readonly string[]) {
  simulations.set(name, { name, label, choices })
  return () => simulator.get(name)
}

/** Listens to an event of the simulated phone. Returns a function that stops listening. */
export function onSimulated(event: string, listener: Listener) {
  const set = listeners.get(event) ?? new Set()
  listeners.set(event, set.add(listener))
  return () => void set.delete(listener)
}

if (isSimulated) {
  // `index.html` reads the choice before the app starts, so a new one counts from the next start on.
  simulated('phone', '手机系统（重新打开后生效）', ['Android', 'iPhone'])
  // Global, because the preview's panel is in another frame. The journeys also read the open pages.
  Object.assign(globalThis, { simulator, getCurrentPages })
}
