import type { simulator as Simulator } from '../../src/platform/simulator'
import { App } from './app'

declare const simulator: typeof Simulator

/** The browser preview. */
export class PreviewApp extends App {
  private isOpen = false

  async open(path = '') {
    // Leaves the page first, because a change after the `#` of the address alone would not restart the app.
    await (this.isOpen ? this.screen.goto('about:blank') : this.fillStorage())
    this.isOpen = true
    // Doesn't wait for the pictures, which may never load while other calls hang.
    await this.screen.goto(`${this.services.url}/#/${path}`, { waitUntil: 'domcontentloaded' })
  }

  private async fillStorage() {
    // The page host loads a picture from the internet, but journeys must not depend on that.
    await this.screen.route('https://cdn.dcloud.net.cn/**', route => route.fulfill({ status: 204 }))
    const localStorage = [...this.storage].map(([name, value]) => ({ name, value }))
    await this.screen.context().setStorageState({ cookies: [], origins: [{ origin: this.services.url, localStorage }] })
  }

  page = () => this.screen
  /** Only the visible page, because the page host removes those below it from the document. */
  pages = () => [this.screen]
  stack = () => this.screen.evaluate(() => getCurrentPages().map(({ route = '' }) => route))

  tab = (name: string) => this.screen.locator('.uni-tabbar__item', { hasText: name }).filter({ visible: true })
  toast = () => this.screen.locator('uni-toast')
  sharedPicture = () => this.toast().locator('img')

  async back() {
    // The button in the title bar asks the page before it goes back, the browser's own button doesn't.
    const button = this.screen.locator('.uni-page-head-btn').filter({ visible: true })
    await (await button.isVisible() ? button.click() : this.screen.goBack())
  }

  async pickPictures(openAlbum: () => Promise<void>) {
    const [album] = await Promise.all([this.screen.waitForEvent('filechooser'), openAlbum()])
    const pictures = ['cart', 'class', 'index', 'user'].map(name => `src/static/tabbar/i_${name}_selected.png`)
    await album.setFiles(album.isMultiple() ? pictures : pictures[0])
  }

  async pullDown() {
    // The page host ignores a finger while the sign of the last pull is still closing.
    await this.screen.locator('[class*="uni-page-refresh--"]').waitFor({ state: 'detached' })
    const fingers = await this.screen.context().newCDPSession(this.screen)
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
      fingers.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map(y => ({ x: 195, y })) })
    await touch('touchStart', 200)
    for (let y = 220; y <= 500; y += 20)
      await touch('touchMove', y)
    await touch('touchEnd')
    await fingers.detach()
  }

  async choose(service: string, answer: string) {
    await this.screen.evaluate(([name, value]) => simulator.set(name, value), [service, answer])
  }

  async raise(event: string, payload?: unknown) {
    await this.screen.evaluate(([name, value]) => simulator.raise(name as string, value), [event, payload])
  }

  brightness = () => this.screen.evaluate(() => Number(simulator.get('brightness')))

  async setOffline(isOffline: boolean) {
    await this.screen.context().setOffline(isOffline)
  }
}
