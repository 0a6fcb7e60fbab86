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
  /** The data that the app has stored, by key. */
  storage: Map<string, string>
  answers: Answers
  /** Files that the app has made or fetched, by their paths. */
  files: Map<string, Buffer>
  isApple: boolean
  /** Route and query that the app was opened with. */
  entry: { path: string, query: string }
  /** Events on the phone: taps outside the app's pages, messages from the pages, and what a journey raises. */
  events: Events
  /** Events of the app as a whole, such as `pause`, with the names that the native base gives them. */
  appEvents: Events
  views: WebViews
  windows: Windows
  network: {
    isOffline: () => boolean
    /** Sends the app's requests to the journey's own services instead of the address that is built into the app. */
    fetch: typeof fetch
  }
}

/** What one part of the phone adds to `plus` and to the modules of the native base. */
export interface Part {
  plus?: Record<string, object>
  modules?: Record<string, object>
}

/** A callback for a call of the native base, which takes one for its success and mostly one for its failure. */
export type Done<Value = unknown> = (value: Value) => void
