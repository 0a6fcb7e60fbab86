import type { Services } from '../../services/server'
import type { PageSurface } from './pages'
import type { Ui } from './ui'
import { createDevice } from './device'
import { createEvents } from './events'
import { BUILT_IN_ORIGIN, createHttp } from './http'
import { createInterceptors } from './interceptors'
import { createPages } from './pages'
import { createStorage } from './storage'
import { createUi } from './ui'

export interface HostOptions {
  /** The services that answer the app's calls. Without them, every call fails as if the phone were offline. */
  services?: Services
  /** What an earlier run of the app left in storage. */
  storage?: Map<string, unknown>
  /** The route and query of the first page. Without it, no page is open yet. */
  page?: string
}

/**
 * Replaces the global `uni` by a new page host for tests in Node.js, which has the calls that stores and hooks use.
 * Its HTTP calls are real and go to `services`.
 */
export function createHost({ services, storage = new Map(), page }: HostOptions = {}) {
  const events = createEvents()
  const device = createDevice()
  const interceptors = createInterceptors()
  const pages = createPages(interceptors, page)
  const ui = createUi()
  const http = createHttp(device, services)

  const uni = {
    ...events,
    onAppHide: (listener: () => void) => events.$on('app hide', listener),
    offAppHide: (listener: () => void) => events.$off('app hide', listener),
    onAppShow: (listener: () => void) => events.$on('app show', listener),
    offAppShow: (listener: () => void) => events.$off('app show', listener),
    ...device.api,
    ...interceptors.api,
    ...pages.api,
    ...ui.api,
    ...http.api,
    ...createStorage(storage),
  }
  Object.assign(globalThis, {
    uni,
    getCurrentPages: () => pages.stack,
    location: { origin: BUILT_IN_ORIGIN },
    __uniConfig: {},
  })
  return { storage, device, pages, ui, http, events, uni }
}

export type Host = ReturnType<typeof createHost>
export type { PageSurface, Ui }
