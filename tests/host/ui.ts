import type { Callbacks } from './callbacks'
import { hostCall } from './callbacks'

interface Toast { title: string, icon?: string, duration?: number, mask?: boolean }
interface Modal { title?: string, content?: string, showCancel?: boolean, confirmText?: string, cancelText?: string }

/** What the host shows over the pages; tests read the fields. */
export function createUi() {
  const ui = {
    toasts: [] as Toast[],
    modals: [] as Modal[],
    /** Text of the loading indicator on screen, or null. */
    loading: null as string | null,
    /** The last toast or loading indicator, until the app hides it. In the mini program, both share one place. */
    sharedPlace: null as { title: string, isToast: boolean } | null,
    /** The title and colour of the navigation bar, once a page has set them. */
    title: '',
    barColor: '',
    badges: new Map<number, string>(),
    redDots: new Set<number>(),
    /** Whether the customer confirms the next dialogs or cancels them. */
    confirms: true,
  }

  const api = {
    showToast: hostCall('showToast', ({ success, fail, complete, ...toast }: Toast & Callbacks) => {
      ui.toasts.push(toast)
      ui.sharedPlace = { title: toast.title, isToast: true }
      return {}
    }),
    hideToast: hostCall('hideToast', (_: Callbacks) => {
      ui.sharedPlace = null
      return {}
    }),
    showLoading: hostCall('showLoading', ({ title = '' }: { title?: string } & Callbacks) => {
      ui.loading = title
      ui.sharedPlace = { title, isToast: false }
      return {}
    }),
    hideLoading({ noConflict = false } = {}) {
      ui.loading = null
      if (!noConflict || !ui.sharedPlace?.isToast)
        ui.sharedPlace = null
    },
    showModal: hostCall('showModal', ({ success, fail, complete, ...modal }: Modal & Callbacks<{ confirm: boolean, cancel: boolean }>) => {
      ui.modals.push(modal)
      return { confirm: ui.confirms, cancel: !ui.confirms }
    }),
    setNavigationBarTitle: hostCall('setNavigationBarTitle', ({ title }: { title: string } & Callbacks) => {
      ui.title = title
      return {}
    }),
    setNavigationBarColor: hostCall('setNavigationBarColor', ({ backgroundColor }: { backgroundColor: string } & Callbacks) => {
      ui.barColor = backgroundColor
      return {}
    }),
    setTabBarBadge: hostCall('setTabBarBadge', ({ index, text }: { index: number, text: string } & Callbacks) => {
      ui.badges.set(index, text)
      return {}
    }),
    removeTabBarBadge: hostCall('removeTabBarBadge', ({ index }: { index: number } & Callbacks) => {
      ui.badges.delete(index)
      return {}
    }),
    showTabBarRedDot: hostCall('showTabBarRedDot', ({ index }: { index: number } & Callbacks) => {
      ui.redDots.add(index)
      return {}
    }),
    hideTabBarRedDot: hostCall('hideTabBarRedDot', ({ index }: { index: number } & Callbacks) => {
      ui.redDots.delete(index)
      return {}
    }),
  }
  return Object.assign(ui, { api })
}

export type Ui = ReturnType<typeof createUi>
