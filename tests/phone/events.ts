type Listener = (payload?: unknown) => void

/** Creates an event emitter. The app adds and removes its listeners by the same methods as on a real phone. */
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
