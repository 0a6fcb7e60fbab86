/** What was measured, and the most that it may be. */
export interface Measure {
  name: string
  value: number
  limit: number
  unit?: string
  /** What to look at when it is more. */
  hint?: string
}
