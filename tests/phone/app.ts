import type { Kept } from './run'
import { existsSync } from 'node:fs'
import { fileURLToPath, pathToFileURL } from 'node:url'
import { App } from '../journeys/app'
import { BUILT_IN_ORIGIN } from '../journeys/built-in-origin'
import { Answers } from './answers'
import { fileName } from './parts/files'
import { Run } from './run'

const ROOT = fileURLToPath(new URL('../..', import.meta.url))
const here = (name: string) => fileURLToPath(new URL(name, import.meta.url))

/** Runs the built phone app for the journeys: its script layer in Node.js, its pages in frames of one browser page. */
export class PhoneApp extends App {
  private run?: Run
  private isOffline = false
  /** The addresses that the app has requested without a connection. */
  readonly missed: string[] = []
  private readonly kept: Kept = {
    screen: this.screen,
    bundle: `${ROOT}dist/build/app`,
    storage: this.storage,
    answers: new Answers(),
    network: {
      isOffline: () => this.isOffline,
      fetch: async (url, request) => {
        if (this.isOffline) {
          this.missed.push(String(url))
          throw new Error('The phone is offline')
        }
        return fetch(String(url).replace(BUILT_IN_ORIGIN, this.services.url), request)
      },
    },
    onError: error => this.exceptions.push(error instanceof Error ? String(error.stack) : String(error)),
  }

  async open(path = '') {
    if (this.run)
      this.run.end()
    else
      await this.prepareScreen()
    await this.screen.goto(pathToFileURL(here('screen.html')).href)

    this.run = new Run(this.kept, path)
    const { events, isApple } = this.run.phone
    events.addEventListener('log', line => this.errors.push(String(line)))
    events.addEventListener('gap', gap => this.exceptions.push(`The app asks the phone in vain for ${gap}: tests/phone/parts lacks it`))
    await this.screen.addInitScript(name => Object.assign(window, { phoneSystem: { name } }), isApple ? 'iOS' : 'Android')
    await this.run.start()
  }

  private async prepareScreen() {
    const { screen, services } = this
    await screen.exposeBinding('tellPhone', ({ frame }, event: string, payload?: unknown) => {
      const phone = this.run?.phone
      if (event === 'link')
        phone?.views.get(frame.name())?.raise('link', { url: payload })
      else
        phone?.events.raise(event, payload)
    })
    await screen.addInitScript({ path: here('page-layer.js') })
    await screen.route(`${BUILT_IN_ORIGIN}/**`, route =>
      route.continue({ url: route.request().url().replace(BUILT_IN_ORIGIN, services.url) }))
    // Pictures that the app has drawn or downloaded exist only in the pretended phone's `files`.
    await screen.route(/^file:\/\/\/_doc\//, route =>
      route.fulfill({ contentType: 'image/png', body: this.run?.phone.files.get(fileName(route.request().url())) }))
    // Every page requests its stylesheet, but a page without styles of its own has none.
    await screen.route(/^file:.*\/pages\/.*\.css$/, route =>
      existsSync(fileURLToPath(route.request().url())) ? route.continue() : route.fulfill({ contentType: 'text/css', body: '' }))
  }

  private get running() {
    if (!this.run)
      throw new Error('Open the app first')
    return this.run
  }

  /** The app's `uni`, so that a test can call it directly instead of through a page. */
  get uni() {
    return this.running.uni
  }

  /** The last front frame: a dialog or another window of the phone comes after the pages in the document. */
  page = () => this.screen.locator('iframe.front').last().contentFrame()
  pages = () => this.running.phone.views.ids().map(id => this.screen.frameLocator(`iframe[name="${id}"]`))
  stack = async () => this.running.stack()

  tab = (name: string) => this.screen.locator('#tabs button', { hasText: name })
  toast = () => this.screen.locator('#toast')
  sharedPicture = () => this.toast().locator('img')

  async back() {
    await this.raise('back')
  }

  async pullDown() {
    this.running.phone.views.top()?.beginPullToRefresh()
  }

  async choose(service: string, answer: string) {
    this.kept.answers.set(service, answer)
  }

  async raise(event: string, payload?: unknown) {
    this.running.phone.events.raise(event, payload)
  }

  brightness = async () => Number(this.kept.answers.get('brightness'))

  async setOffline(isOffline: boolean) {
    this.isOffline = isOffline
    await this.screen.context().setOffline(isOffline)
    this.running.phone.appEvents.raise('netchange')
  }

  readStorage = async () => JSON.stringify([...this.storage])

  async close() {
    this.run?.end()
    await super.close()
  }
}
