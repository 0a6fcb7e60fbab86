import { getCurrentRoute } from '@/utils/current-page'
import { ToastQueue } from '@/utils/toast-queue'
import { PAGES_CONFIG } from '../../pages.config'

export { BusinessTypeName } from './delivery'

export const LOAD_FAILED = '加载失败，点击重试'

/** From this length on a text is broken into lines. */
const LONG_TEXT = 15

export const toastQueue = new ToastQueue()

/** Shows a toast after those that still wait. Without a `duration`, a longer text stays longer. */
export function queueToast(text?: string | null, duration?: number) {
  if (!text)
    return
  const title = text.length < LONG_TEXT ? text : text.match(/.{1,12}/g)?.join('\n')
  if (title)
    toastQueue.push({ title, duration: duration ?? (text.length <= 10 ? 2000 : 5000) })
}

export const IS_IOS = readOsName().toLowerCase() === 'ios'

function readOsName() {
  try {
    const { osName, platform } = uni.getDeviceInfo()
    return osName || platform || ''
  }
  catch {
    console.warn('获取设备信息失败')
    return ''
  }
}

export const now = () => Date.now()

/** A mainland mobile number, with or without the country's prefix. */
export const MOBILE_REGEX = /^(?:\+86|0086)?1[3-9]\d{9}$/

export const TAB_PAGES = PAGES_CONFIG.tabBar.list.map(({ pagePath }) => pagePath)

/** The positions of these pages in the tab bar, from 0. */
export const CART_TAB = TAB_PAGES.indexOf('pages/cart/index')
export const USER_CENTRE_TAB = TAB_PAGES.indexOf('pages/user-center/index')

/** Whether the user is on one of the tab bar's pages. */
export function isTabPage() {
  const route = getCurrentRoute()
  return route !== undefined && TAB_PAGES.includes(route)
}
