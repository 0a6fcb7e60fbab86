import type { Pages } from '../pages'
import { calls } from './call'
import { device } from './device'
import { fileSystem, media } from './media'
import { navigation } from './navigation'
import { network } from './network'
import { observation } from './observation'
import { APP_SHOW, questions } from './questions'
import { storage } from './storage'

interface Badge { index: number, text?: string }

/**
 * Creates `wx` with the calls of WeChat that the app makes. One that is missing here fails in the app
 * with "Cannot read properties of undefined (reading 'apply')".
 */
export function createWx(pages: Pages, launch: object) {
  const { bars } = pages
  return {
    ...navigation(pages),
    ...observation(pages),
    ...network,
    ...storage,
    ...device,
    ...questions,
    ...media,
    ...fileSystem,
    ...calls({
      setTabBarBadge: ({ index, text }: Badge) => bars.setBadge(index, text),
      removeTabBarBadge: ({ index }: Badge) => bars.setBadge(index),
      showTabBarRedDot: ({ index }: Badge) => bars.setBadge(index, ''),
      hideTabBarRedDot: ({ index }: Badge) => bars.setBadge(index),
      setNavigationBarColor() {},
      setNavigationBarTitle: ({ title }: { title: string }) => pages.setTitle(title),
      stopPullDownRefresh() {},
      showShareMenu() {},
      hideShareMenu() {},
      hideKeyboard() {},
    }),
    getLaunchOptionsSync: () => launch,
    getEnterOptionsSync: () => launch,
    onAppShow: (listener: () => void) => addEventListener(APP_SHOW, listener),
    offAppShow: (listener: () => void) => removeEventListener(APP_SHOW, listener),
    onAppHide() {},
    offAppHide() {},
  }
}
