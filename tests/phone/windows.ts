import type { Buffer } from 'node:buffer'
import type { Page } from 'playwright-core'
import type { Events } from './events'
import { pathToFileURL } from 'node:url'
import { escape } from 'es-toolkit'

export type Windows = ReturnType<typeof createWindows>

interface Question {
  title?: string
  text?: string
  /** If set, the window also has a text field, with this placeholder. */
  placeholder?: string
  buttons: string[]
}

/** What taps do, by the element's `data-tap`. Each gets the text that was entered. The back button calls `close`. */
type Taps = Record<string, (written?: string) => void>

/** What the phone itself shows above the app: dialogs, sheets, toasts, and the screens of plugins. */
export function createWindows(screen: Page, bundle: string, events: Events, onError: (error: unknown) => void) {
  const open: { name: string, taps: Taps }[] = []
  let opened = 0
  let toasts = 0

  events.addEventListener('window-tap', (tapped) => {
    const [tap, written] = [tapped].flat().map(String)
    open.at(-1)?.taps[tap]?.(written)
  })

  /** Handles the phone's back button. Returns whether a window was open: only without one, the app itself goes back. */
  function goBack() {
    const top = open.at(-1)
    top?.taps.close?.()
    return top !== undefined
  }

  /** Shows markup above the app. Works as `showScreen` in the preview, so that both can show the same markup. */
  const show = (markup: string, taps: Taps) => {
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

  /** Shows a question. `answer` gets the index of the tapped button, or -1 for the back button. */
  function ask({ title = '', text = '', placeholder, buttons }: Question, answer: (button: number, written?: string) => void) {
    const close = show(`
      <div style="position:absolute;inset:0;background:#0008"></div>
      <div style="position:absolute;top:50%;left:10%;right:10%;padding:20px;background:#fff;border-radius:12px;transform:translateY(-50%);text-align:center">
        <b>${escape(title)}</b>
        <p style="white-space:pre-line">${escape(text)}</p>
        ${placeholder === undefined ? '' : `<input placeholder="${escape(placeholder)}">`}
        ${buttons.map((button, at) => `<button data-tap="${at}" style="margin:0 12px">${escape(button)}</button>`).join('')}
      </div>`, { ...Object.fromEntries(buttons.map((_, at) => [at, end(at)])), close: end(-1) })

    function end(button: number) {
      return (written?: string) => {
        close()
        answer(button, written)
      }
    }
  }

  function say(text: string, picture?: Buffer) {
    const own = ++toasts
    const write = (title: string, src = '') => void screen.locator('#toast').evaluate((toast, { title, src }) => {
      toast.textContent = title
      if (src)
        toast.append(Object.assign(new Image(), { src, width: 150 }))
      toast.toggleAttribute('hidden', !title)
    }, { title, src }).catch(onError)
    write(text, picture && `data:;base64,${picture.toString('base64')}`)
    return {
      close() {
        // Does nothing if a later toast has replaced this one.
        if (own === toasts)
          write('')
      },
    }
  }

  return { show, ask, say, goBack }
}

function documentOf(markup: string, bundle: string) {
  const local = markup.replace(/(src="|url\(')\/(?!\/)/g, `$1${pathToFileURL(bundle)}/`)
  return `
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <style>body { --dp: calc(100vw / 375); margin: 0; font: calc(14 * var(--dp))/1.4 sans-serif }</style>
    <script>
      addEventListener('click', ({ target }) => {
        const button = target.closest('[data-tap]')
        const written = [...document.querySelectorAll('input')].map(({ value }) => value)
        if (button)
          tellPhone('window-tap', [button.dataset.tap, ...written])
      })
    </script>
    ${local}`
}
