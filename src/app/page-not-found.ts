import type { PageAddress } from '@/utils/old-pages'
import { findNewPage } from '@/utils/old-pages'
import { captureWithTags } from '@/utils/report'

const goHome = () => uni.reLaunch({ url: '/pages/index/index' })

/** Called when the app is opened with a page that it lacks. Opens the page that replaced that one, or the home page. */
export async function openReplacement(missing: PageAddress) {
  const page = findNewPage(missing)
  if (page?.isTab)
    return uni.switchTab({ url: page.url })
  if (page)
    return uni.redirectTo({ url: page.url }).catch(goHome)

  const route = missing.path.replace(/^\//, '')
  captureWithTags(new Error(`No mapping found for old page path: ${route}`), { old_path: route })
  return goHome()
}
