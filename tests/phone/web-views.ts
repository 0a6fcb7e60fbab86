import type { Frame, Page } from 'playwright-core'
import type { Events } from './events'
import { pathToFileURL } from 'node:url'
import { createEvents } from './events'

export const STATUS_BAR = 44
const TITLE_BAR = 44
const TAB_BAR = 50

export interface Style {
  background?: string
  titleNView?: { titleText?: string, backgroundColor?: string, titleColor?: string }
  [name: string]: unknown
}

/** The page host's error when it measures a component that has just gone. Ignored, because no phone reports it. */
const MEASURED_TOO_LATE = /Cannot read properties of undefined \(reading '\$'\)/

/** Wraps a script so that the scripts after it still run if it throws, as on a phone. */
const guard = (script: string) => `try { (0, eval)(${JSON.stringify(script)}) } catch (error) { errors.push(String(error.stack ?? error)) };`

/** One page of the app, in an iframe of the screen. The methods that the app calls are named as in the native base. */
export class WebView {
  isTab = false
  private readonly events: Events = createEvents()
  private readonly frame: Promise<Frame | null>
  private style: Style = {}
  /** Scripts that the page has not finished yet, in the order in which it runs them. */
  private scripts: string[] = []

  constructor(readonly id: string, url: string, private readonly views: WebViews) {
    this.frame = views.openFrame(id, url)
    this.frame.catch(views.onError)
  }

  addEventListener = this.events.addEventListener
  removeEventListener = this.events.removeEventListener
  raise = this.events.raise
  getStyle = () => this.style
  getSafeAreaInsets = () => ({ top: STATUS_BAR, bottom: 0, left: 0, right: 0, deviceBottom: 0 })
  children = () => []
  endPullToRefresh() {}

  beginPullToRefresh() {
    if (this.style.pullToRefresh)
      this.raise('pullToRefresh')
  }

  evalJS(script: string) {
    this.scripts.push(script)
    if (this.scripts.length === 1)
      this.runScripts().catch(this.views.onError)
  }

  private async runScripts() {
    const frame = await this.frame
    // A page that was closed at once has no frame.
    if (!frame)
      return
    while (this.scripts.length) {
      const count = this.scripts.length
      const errors = await frame.evaluate<string[]>(`(() => { const errors = []; ${this.scripts.map(guard).join('')} return errors })()`)
        // Scripts for a page that has closed meanwhile are dropped.
        .catch(error => frame.isDetached() ? [] : [String(error)])
      errors.filter(error => !MEASURED_TOO_LATE.test(error)).forEach(this.views.onError)
      this.scripts.splice(0, count)
    }
  }

  setStyle(style: Style) {
    this.style = { ...this.style, ...style, titleNView: style.titleNView && { ...this.style.titleNView, ...style.titleNView } }
    this.views.draw()
  }

  show(_animation?: string, _duration?: number, onShown?: () => void) {
    this.views.bringToFront(this)
    setTimeout(() => onShown?.())
    this.raise('show')
  }

  close() {
    this.views.remove(this)
    this.raise('close')
  }

  /** Calls `listener` for links in the page that the app handles itself. */
  overrideUrlLoading = (_: object, listener: (event?: unknown) => void) => this.addEventListener('link', listener)
}

/** All pages of the running app, and the bars that the phone draws around the page in front. */
export class WebViews {
  private readonly open = new Map<string, WebView>()
  private shown: WebView[] = []

  constructor(private readonly screen: Page, private readonly bundle: string, readonly onError: (error: unknown) => void) {}

  create(url: string, id: string, style: Style = {}, extras: object = {}) {
    const address = new URL(url.replace(/^_www\//, ''), `${pathToFileURL(this.bundle)}/`)
    const view = Object.assign(new WebView(id, address.href, this), extras)
    this.open.set(id, view)
    view.setStyle(style)
    return view
  }

  get = (id: string) => this.open.get(id)
  top = () => this.shown.at(-1)
  ids = () => this.shown.map(({ id }) => id)

  async openFrame(id: string, url: string) {
    const element = await this.screen.evaluateHandle(([name, src]) =>
      document.querySelector('#pages')!.appendChild(Object.assign(document.createElement('iframe'), { name, src })), [id, url])
    return element.contentFrame()
  }

  bringToFront(view: WebView) {
    // The app may have closed the page while it was still opening.
    if (this.open.get(view.id) !== view)
      return
    this.shown = [...this.shown.filter(other => other !== view), view]
    this.draw()
  }

  /** Does nothing for a page that is closed already, because the app may close a page twice. */
  remove(view: WebView) {
    if (!this.open.delete(view.id))
      return
    this.shown = this.shown.filter(other => other !== view)
    // A locator would wait for a missing frame, and could remove one of the same name from the app's next run.
    this.screen.evaluate(name => document.querySelector(`iframe[name="${name}"]`)?.remove(), view.id).catch(this.onError)
    this.draw()
  }

  /** Places all pages and the bars. Hidden pages have their full size too, because they may measure their content. */
  draw() {
    const top = this.top()
    const isSeeThrough = ({ getStyle }: WebView) => getStyle().background === 'transparent'
    const ground = this.shown.filter(view => !isSeeThrough(view)).at(-1) ?? top
    const visible = ground ? this.shown.slice(this.shown.indexOf(ground)) : []
    const pages = [...this.open.values()].map(view => ({
      id: view.id,
      level: visible.indexOf(view),
      isFront: view === top,
      background: view.getStyle().background ?? '#fff',
      top: view.getStyle().titleNView ? STATUS_BAR + TITLE_BAR : 0,
      bottom: view.isTab ? TAB_BAR : 0,
    }))
    this.screen.evaluate(({ pages, title, statusBar }) => {
      const front = pages.find(({ isFront }) => isFront)
      for (const frame of document.querySelectorAll<HTMLIFrameElement>('#pages iframe')) {
        const page = pages.find(({ id }) => id === frame.name)
        if (!page)
          continue
        frame.classList.toggle('front', page.isFront)
        frame.style.cssText = `top: ${page.top}px; height: calc(100% - ${page.top + page.bottom}px); background: ${page.background};`
          + `${page.level < 0 ? '' : `z-index: ${page.level}; visibility: visible`}`
      }
      const bar = document.querySelector<HTMLElement>('#title')!
      bar.hidden = !title
      bar.style.cssText = `height: ${front?.top}px; padding-top: ${statusBar}px; background: ${title?.backgroundColor}; color: ${title?.titleColor}`
      bar.querySelector('span')!.textContent = title?.titleText ?? ''
      document.querySelector<HTMLElement>('#tabs')!.hidden = !pages.some(({ level, bottom }) => level >= 0 && bottom)
    }, { pages, title: top?.getStyle().titleNView, statusBar: STATUS_BAR }).catch(this.onError)
  }
}
