import type { LocationPermission } from '@/platform/location'
import { onHide, onShow } from '@dcloudio/uni-app'
import { onMounted, onUnmounted } from 'vue'
import { IS_IOS } from '@/constants/common'
import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'

type Follower = (permission: LocationPermission) => void

const CHECK_INTERVAL = 1000

/** Followers on the page on top. */
const followers = new Set<Follower>()
let timer: ReturnType<typeof setTimeout> | undefined
let running: Promise<void> | undefined

function check() {
  running ??= runCheck().catch(error => console.error(error)).finally(() => running = undefined)
  return running
}

async function runCheck() {
  clearTimeout(timer)
  const permission = await getLocationPermission()
  followers.forEach(follow => follow(permission))
  // An iPhone doesn't say when its owner has changed it in the settings. How the app was packed stays.
  if (followers.size && isApp && IS_IOS && ['denied', 'not determined'].includes(permission))
    timer = setTimeout(check, CHECK_INTERVAL)
}

/**
 * Tells whether the phone may be located: when the component comes, whenever its page shows, and on iPhones every
 * second until it may be. All parts of a page share one check.
 */
export function useLocationPermission(follow: Follower) {
  function start() {
    followers.add(follow)
    check()
  }

  /** Until the page shows again. */
  function pause() {
    followers.delete(follow)
    if (!followers.size)
      clearTimeout(timer)
  }

  onMounted(start)
  onShow(start)
  onHide(pause)
  onUnmounted(pause)

  return { pause }
}
