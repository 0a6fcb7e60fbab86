import type { Part, Phone } from './phone'
import { createEvents } from './events'
import { accounts } from './parts/accounts'
import { files } from './parts/files'
import { location } from './parts/location'
import { nativeUi } from './parts/native-ui'
import { network } from './parts/network'
import { plugins } from './parts/plugins'
import { push } from './parts/push'
import { system } from './parts/system'
import { tabBar } from './parts/tab-bar'
import { webViews } from './parts/web-views'

const PARTS = [system, webViews, nativeUi, tabBar, network, location, files, accounts, push, plugins]

/**
 * Creates what the script layer sees of the native base, the runtime around the app's bundle: `plus` has the phone's
 * services, `weex` the base's own modules.
 */
export function createBase(phone: Phone) {
  const { events, appEvents, windows } = phone
  const keys = createEvents()
  events.addEventListener('back', () => windows.goBack() || keys.raise('backbutton'))
  events.addEventListener('message', message => appEvents.raise('plusMessage', { data: message }))

  const parts: Part[] = [
    { plus: { key: { ...keys, hideSoftKeybord() {} }, globalEvent: appEvents }, modules: { globalEvent: createEvents() } },
    ...PARTS.map(part => part(phone)),
  ]

  const onGap = (gap: string) => events.raise('gap', gap)
  const gather = (name: keyof Part) => Object.fromEntries(parts.flatMap(part => Object.entries(part[name] ?? {}))
    .map(([key, part]) => [key, covering(`${name}.${key}`, part, onGap)]))
  const modules = covering('module', gather('modules'), onGap)

  return {
    plus: covering('plus', gather('plus'), onGap),
    weex: {
      config: { preload: true, env: { platform: phone.isApple ? 'iOS' : 'Android', scale: 2 } },
      requireModule: (name: string) => modules[name],
    },
  }
}

/** Calls `onGap` when the app reads a property that the pretended phone lacks. The app still gets `undefined`. */
function covering<Parts extends object>(name: string, parts: Parts, onGap: (gap: string) => void): Parts {
  return new Proxy(parts, {
    get(target, key) {
      if (!(key in target) && typeof key === 'string')
        onGap(`${name}.${key}`)
      return Reflect.get(target, key)
    },
  })
}
