type Listener = (payload?: unknown) => void

/** Listeners by the names of events, with the names that the phone's base gives its calls. */
export function createEvents() {
  const listeners = new Map<string, Listener[]>()
  return {
    addEventListener: (name: string, listener: Listener) => void listeners.set(name, [...listeners.get(name) ?? [], listener]),
    removeEventListener: (name: string, listener: Listener) =>
      void listeners.set(name, (listeners.get(name) ?? []).filter(other => other !== listener)),
    raise: (name: string, payload?: unknown) => listeners.get(name)?.forEach(listener => listener(payload)),
  }
}

export type Events = ReturnType<typeof createEvents>
