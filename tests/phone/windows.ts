import type { Page } from 'playwright-core'
import type { showScreen } from '../../src/platform/preview/screen'
import type { Events } from './events'
import { pathToFileURL } from 'node:url'
import { escape } from 'es-toolkit'

export type Windows = ReturnType<typeof createWindows>

interface Frontmost {
  name: string
  taps: Record<string, () => void>
}

/** What the phone itself lays over the app: dialogs, sheets, toasts, and the screens of other makers' plugins. */
export function createWindows(screen: Page, bundle: string, events: Events, onError: (error: unknown) => void) {
  const open: Frontmost[] = []
  let opened = 0
  let toasts = 0

  events.addEventListener('window-tap', tap => open.at(-1)?.taps[String(tap)]?.())

  /** Works as in the preview, so that both show the same markup. */
  const show: typeof showScreen = (markup, taps) => {
    const own = { name: `window-${++opened}`, taps }
    open.push(own)
    screen.evaluate(([name, content]) => {
      const frame = Object.assign(document.createElement('iframe'), { name, className: 'front', srcdoc: content })
      document.querySelector('#windows')!.append(frame)
    }, [own.name, documentOf(markup, bundle)]).catch(onError)

    return () => {
      if (!open.includes(own))
        return
      open.splice(open.indexOf(own), 1)
      screen.locator(`iframe[name="${own.name}"]`).evaluate(frame => frame.remove()).catch(onError)
    }
  }

  /** Asks something; the answer is the number of the tapped button. */
  function ask({ title = '', text = '', input, buttons }: { title?: string, text?: string, input?: string, buttons: string[] }, answer: (button: number) => void) {
    const close = show(`
      <div style="position:absolute;inset:0;background:#0008"></div>
      <div style="position:absolute;top:50%;left:10%;right:10%;padding:20px;background:#fff;border-radius:12px;transform:translateY(-50%);text-align:center">
        <b>${escape(title)}</b>
        <p style="white-space:pre-line">${escape(text)}</p>
        ${input === undefined ? '' : `<input placeholder="${escape(input)}">`}
        ${buttons.map((button, at) => `<button data-tap="${at}" style="margin:0 12px">${escape(button)}</button>`).join('')}
      </div>`, Object.fromEntries(buttons.map((_, at) => [at, () => {
      close()
      answer(at)
    }])))
  }

  function say(text: string) {
    const own = ++toasts
    const write = (title: string) => void screen.locator('#toast').evaluate((toast, title) => {
      toast.textContent = title
      toast.toggleAttribute('hidden', !title)
    }, title).catch(onError)
    write(text)
    return {
      close() {
        // A later toast has taken its place.
        if (own === toasts)
          write('')
      },
    }
  }

  return { show, ask, say }
}

function documentOf(markup: string, bundle: string) {
  const local = markup.replace(/(src="|url\(')\/(?!\/)/g, `$1${pathToFileURL(bundle)}/`)
  return `
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <style>body { --dp: calc(100vw / 375); margin: 0; font: calc(14 * var(--dp))/1.4 sans-serif }</style>
    <body onclick="const tapped = event.target.closest('[data-tap]'); tapped && tellPhone('window-tap', tapped.dataset.tap)">${local}`
}
