import type { Services } from '../../services/server'
import type { Callbacks } from '../host/callbacks'
import type { ComponentOptions } from './component'
import type { Definition } from './screen'
import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { createHost } from '../host'
import { hostCall } from '../host/callbacks'
import { Component } from './component'
import { Screen } from './screen'
import { createScriptLayer } from './script-layer'
import { parseTemplate } from './template'

export const PACKAGE = fileURLToPath(new URL('../../dist/build/mp-weixin', import.meta.url))

interface AppOptions {
  onLaunch: (options: object) => void
  onShow: (options: object) => void
}

const LAUNCH = { path: 'pages/index/index', query: {}, scene: 1001, referrerInfo: {} }
/** Of a customer who has seen the first-run guide and agreed to the privacy policy. */
const STORAGE = { app_launched: '1', isAgreePrivacy: 'true' }
const MENU_BUTTON = { top: 48, bottom: 80, left: 281, right: 368, width: 87, height: 32 }

const readJson = (path: string) => JSON.parse(readFileSync(join(PACKAGE, path), 'utf8'))

/** WeChat with the built mini program on it. Its calls over HTTP are real and go to the given services. */
export function createPhone(services: Services) {
  const host = createHost({ services, storage: new Map(Object.entries(STORAGE)) })
  const stack: Screen[] = []
  const errors: unknown[] = []
  const definitions = new Map<string, Definition>()
  let app: AppOptions | undefined
  let registered: ComponentOptions | undefined

  const load = createScriptLayer(PACKAGE, {
    wx: { ...host.uni, ...wechatCalls(), ...navigation() },
    App: (options: AppOptions) => app = options,
    Page: (options: ComponentOptions) => registered = options,
    Component: (options: ComponentOptions) => registered = options,
    Behavior: (options: object) => options,
    getApp: () => app,
    getCurrentPages: () => stack.map(({ page }) => page),
    console: { ...console, error: (...parts: unknown[]) => errors.push(parts.length > 1 ? parts : parts[0]) },
    setTimeout,
    clearTimeout,
    setInterval,
    clearInterval,
  })

  /** A page or component by its path in the package; its script runs when it is first needed. */
  function define(path: string): Definition {
    const known = definitions.get(path)
    if (known)
      return known
    registered = undefined
    load(`${path}.js`)
    const options = registered as ComponentOptions | undefined
    if (!options)
      throw new Error(`"${path}" registers no component`)

    const { usingComponents = {} } = readJson(`${path}.json`)
    const definition: Definition = {
      template: parseTemplate(readFileSync(join(PACKAGE, `${path}.wxml`), 'utf8')),
      create: redraw => new Component(path, options, redraw),
      uses: tag => usingComponents[tag] && define(join(dirname(path), usingComponents[tag])),
    }
    definitions.set(path, definition)
    return definition
  }

  function show(url: string) {
    const [path, query] = url.replace(/^\//, '').split('?')
    // Values arrive as they were written: WeChat decodes none.
    const options = Object.fromEntries((query ?? '').split('&').filter(Boolean).map(pair => pair.split('=')))
    stack.push(new Screen(define(path), path, options))
  }

  const close = (count: number) => stack.splice(-count, count).forEach(screen => screen.close())

  function navigation() {
    const opens = (name: string, closing: () => number) => hostCall(name, ({ url }: { url: string } & Callbacks) => {
      if (!allPages().includes(url.replace(/^\//, '').split('?')[0]))
        throw new Error(`page "${url}" is not found`)
      close(closing())
      show(url)
      return {}
    })
    return {
      navigateTo: opens('navigateTo', () => 0),
      redirectTo: opens('redirectTo', () => 1),
      reLaunch: opens('reLaunch', () => stack.length),
      switchTab: opens('switchTab', () => stack.length),
      navigateBack: hostCall('navigateBack', ({ delta = 1 }: { delta?: number } & Callbacks) => {
        close(Math.min(delta, stack.length - 1))
        return {}
      }),
    }
  }

  return {
    host,
    /** What the app wrote to the error log. */
    errors,
    screen: () => stack[stack.length - 1],
    open: (url: string) => {
      close(stack.length)
      show(url)
    },
    launch() {
      load('app.js')
      app?.onLaunch(LAUNCH)
      app?.onShow(LAUNCH)
      show(allPages()[0])
    },
  }
}

function wechatCalls() {
  return {
    getLaunchOptionsSync: () => LAUNCH,
    getEnterOptionsSync: () => LAUNCH,
    getAccountInfoSync: () => ({ miniProgram: { appId: 'wx7c3a90e5f18d2b46', envVersion: 'release', version: '1.0.0' } }),
    getMenuButtonBoundingClientRect: () => MENU_BUTTON,
    onAppShow() {},
    onAppHide() {},
    login: hostCall('login', (_: Callbacks<{ code: string }>) => ({ code: 'wechat-code' })),
    getSetting: hostCall('getSetting', (_: Callbacks<{ authSetting: object }>) => ({ authSetting: { 'scope.userLocation': true } })),
    stopPullDownRefresh: hostCall('stopPullDownRefresh', (_: Callbacks) => ({})),
    setNavigationBarColor: hostCall('setNavigationBarColor', (_: Callbacks) => ({})),
  }
}

/** The subpackages as the package names them. */
export const subpackages = (): { root: string, pages: string[] }[] => readJson('app.json').subPackages ?? []

/** Every route of the package. */
export function allPages(): string[] {
  return [...readJson('app.json').pages, ...subpackages().flatMap(({ root, pages }) => pages.map(page => `${root}/${page}`))]
}
