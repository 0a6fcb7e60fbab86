import type { Page } from 'playwright-core'
import type { Answers } from './answers'
import type { ScriptLayer } from './framework'
import type { Phone } from './phone'
import { createBase } from './base'
import { createEvents } from './events'
import { runScriptLayer } from './framework'
import { createTimers } from './timers'
import { WebViews } from './web-views'
import { createWindows } from './windows'

/** What stays when the app ends and is opened again. */
export interface Kept {
  screen: Page
  bundle: string
  storage: Map<string, string>
  answers: Answers
  network: Phone['network']
  onError: (error: unknown) => void
}

/** One run of the app, from its start to its end. */
export class Run {
  readonly phone: Phone
  private scriptLayer: ScriptLayer = {}
  private isOver = false
  private readonly timers: ReturnType<typeof createTimers>
  private readonly onError: (error: unknown) => void

  constructor(kept: Kept, path: string) {
    const { screen, bundle, answers } = kept
    // Errors after the end don't count, because they come from calls to pages that are gone.
    this.onError = error => this.isOver || kept.onError(error)
    this.timers = createTimers(this.onError)
    const events = createEvents()
    const [route, query = ''] = path.split('?')
    this.phone = {
      ...kept,
      files: new Map(),
      isApple: answers.get('phone') === 'iPhone',
      entry: { path: route, query },
      events,
      appEvents: createEvents(),
      views: new WebViews(screen, bundle, this.onError),
      windows: createWindows(screen, bundle, events, this.onError),
    }
  }

  async start() {
    const { plus, weex } = createBase(this.phone)
    // The native base opens the first web view itself, and the framework loads the first page into it.
    this.phone.views.create('_www/__uniappview.html', '1')
    this.scriptLayer = await runScriptLayer(this.phone.bundle, {
      plus,
      weex,
      ...this.timers.globals,
      console: { ...console, log() {}, error: (...parts: unknown[]) => this.phone.events.raise('log', parts.map(textOf).join(' ')) },
    })
  }

  end() {
    this.isOver = true
    this.timers.stop()
  }

  /** The app's `uni`, for calls such as `uni.showModal`. */
  get uni() {
    if (!this.scriptLayer.uni)
      throw new Error('The app has not started')
    return this.scriptLayer.uni
  }

  stack = () => this.scriptLayer.getCurrentPages?.().map(({ route }) => route) ?? []
}

function textOf(part: unknown) {
  if (typeof part === 'object' && part !== null)
    return 'stack' in part ? String(part.stack) : JSON.stringify(part)
  return String(part)
}
