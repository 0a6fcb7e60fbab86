import { getCurrentInstance, onUnmounted } from 'vue'

/**
 * In tests, this file replaces `@dcloudio/uni-app`, which offers hooks such as `onShow`. `fire` calls them as the page
 * host would, until the component that has set them is unmounted.
 */
type Hook = (...args: never[]) => unknown

// Global, because the app and the test may each have loaded their own copy of this module, but share the hooks.
const shared = globalThis as { uniAppHooks?: Map<string, Set<Hook>> }
const hooks = shared.uniAppHooks ??= new Map()

function hook(name: string) {
  return (callback: Hook) => {
    const set = hooks.get(name) ?? new Set()
    hooks.set(name, set.add(callback))
    if (getCurrentInstance())
      onUnmounted(() => set.delete(callback))
  }
}

export function fire(name: string, ...args: unknown[]) {
  return Promise.all([...hooks.get(name) ?? []].map(callback => callback(...args as never[])))
}

export const forgetHooks = () => hooks.clear()

export const onLaunch = hook('launch')
export const onShow = hook('show')
export const onHide = hook('hide')
export const onExit = hook('exit')
export const onError = hook('error')
export const onPageNotFound = hook('pageNotFound')
export const onUnhandledRejection = hook('unhandledRejection')
export const onLoad = hook('load')
export const onReady = hook('ready')
export const onUnload = hook('unload')
export const onPullDownRefresh = hook('pullDownRefresh')
export const onReachBottom = hook('reachBottom')
export const onPageScroll = hook('pageScroll')
export const onTabItemTap = hook('tabItemTap')
export const onBackPress = hook('backPress')
export const onShareAppMessage = hook('shareAppMessage')
