/** The phone's storage. It outlives the app, and keeps what JSON can say. */
export const storage = {
  has: (key: string) => localStorage.getItem(key) !== null,
  get: (key: string): unknown => JSON.parse(localStorage.getItem(key) ?? 'null'),
  set: (key: string, value: unknown) => localStorage.setItem(key, JSON.stringify(value)),
  delete: (key: string) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage),
}
