import type { Buffer } from 'node:buffer'
import type { Page } from 'playwright-core'
import type { Answers } from './answers'
import type { Events } from './events'
import type { WebViews } from './web-views'
import type { Windows } from './windows'

/** What the parts of the pretended phone share while the app runs. */
export interface Phone {
  screen: Page
  /** The folder of the built phone app. */
  bundle: string
  /** What the phone keeps for the app. */
  storage: Map<string, string>
  answers: Answers
  /** Files that the app has made or fetched, by their paths. */
  files: Map<string, Buffer>
  isApple: boolean
  /** Route and query that the app was opened with. */
  entry: { path: string, query: string }
  /** What happens on the phone: taps beside the app's pages, messages from them, and what a journey raises. */
  events: Events
  /** What happens to the app as a whole, as the base names it. */
  appEvents: Events
  views: WebViews
  windows: Windows
  network: {
    isOffline: () => boolean
    /** Fetches from the journey's services what the app asks of those it is built for. */
    fetch: typeof fetch
  }
}

/** What one part of the phone adds to `plus` and to the base's modules. */
export interface Part {
  plus?: Record<string, object>
  modules?: Record<string, object>
}

/** The calls of the base answer later, by one of two functions. */
export type Done<Value = unknown> = (value: Value) => void
