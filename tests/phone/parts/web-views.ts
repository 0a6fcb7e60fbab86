import type { Part, Phone } from '../phone'
import type { Style } from '../web-views'
import { fileURLToPath, pathToFileURL } from 'node:url'
import { runInNewContext } from 'node:vm'

const SCRIPT = pathToFileURL(fileURLToPath(new URL('../captcha.js', import.meta.url))).href

/** The app's calls for web views. The captcha's page gets `captcha.js` instead of its provider's script. */
export function webViews({ answers, views }: Phone): Part {
  function create(url: string, id: string, style?: Style, extras?: object) {
    if (id !== 'captcha')
      return views.create(url, id, style, extras)
    const [path, query] = url.split('?')
    const options = new URLSearchParams(query)
    options.set('script', `${SCRIPT}?answer=${answers.get('captcha')}`)
    return views.create(`${path}?${options}`, id, style, extras)
  }

  const pen = {
    font: '',
    measureText(text: string) {
      const size = Number(/([\d.]+)px/.exec(this.font)?.[1])
      return { width: [...text].reduce((sum, character) => sum + size * (character > '\u2E80' ? 1 : 0.7), 0) }
    },
  }
  /**
   * Measures texts for a canvas. The framework runs a script in a page for this and needs the width at once, but the
   * pages here can only answer later.
   */
  const ruler = {
    getURL: () => '_www/__uniappview.html',
    evalJSSync: (script: string) => runInNewContext(script, { document: { createElement: () => ({ getContext: () => pen }) } }),
  }

  return { plus: { webview: { create, getWebviewById: views.get, getLaunchWebview: () => views.get('1'), all: () => [ruler] } } }
}
