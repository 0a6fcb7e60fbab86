type Listener = (...payload: never[]) => void

/** The app-wide event bus. */
export function createEvents() {
  const listeners = new Map<string, { listener: Listener, once: boolean }[]>()
  const of = (event: string) => listeners.get(event) ?? []

  const add = (once: boolean) => (event: string, listener: Listener) =>
    void listeners.set(event, [...of(event), { listener, once }])

  function $off(event: string, listener?: Listener) {
    listeners.set(event, listener ? of(event).filter(entry => entry.listener !== listener) : [])
  }

  function $emit(event: string, ...payload: unknown[]) {
    const entries = of(event)
    listeners.set(event, entries.filter(({ once }) => !once))
    for (const { listener } of entries)
      listener(...payload as never[])
  }

  return { $on: add(false), $once: add(true), $off, $emit }
}
