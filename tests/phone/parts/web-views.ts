import type { Part, Phone } from '../phone'
import type { Style } from '../web-views'
import { fileURLToPath, pathToFileURL } from 'node:url'

const SCRIPT = pathToFileURL(fileURLToPath(new URL('../captcha.js', import.meta.url))).href

/** The app's calls for web views. The captcha's page gets a script of ours in place of its maker's. */
export function webViews({ answers, views }: Phone): Part {
  function create(url: string, id: string, style?: Style, extras?: object) {
    if (id !== 'captcha')
      return views.create(url, id, style, extras)
    const [path, query] = url.split('?')
    const options = new URLSearchParams(query)
    options.set('script', `${SCRIPT}?answer=${answers.get('captcha')}`)
    return views.create(`${path}?${options}`, id, style, extras)
  }

  return { plus: { webview: { create, getWebviewById: views.get, getLaunchWebview: () => views.get('1') } } }
}
