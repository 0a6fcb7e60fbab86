import type { LocationPermission } from '@/platform/location'
import { onHide, onShow } from '@dcloudio/uni-app'
import { onMounted, onUnmounted } from 'vue'
import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'

type Follower = (permission: LocationPermission) => void

const CHECK_INTERVAL = 1000

/** The callbacks of the components on the page that is shown. */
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
  // The phone reports no change of the permission, whether made in its settings or by the customer's answer to its
  // question. So the permission is read again. A "config error" comes from how the app was packed, and stays.
  if (followers.size && isApp && ['denied', 'not determined'].includes(permission))
    timer = setTimeout(check, CHECK_INTERVAL)
}

/**
 * Calls `follow` with the permission to locate the phone: when the component is mounted, whenever its page shows, and
 * in the phone app every second until the permission is given. All components share one check.
 */
export function useLocationPermission(follow: Follower) {
  function start() {
    followers.add(follow)
    check()
  }

  /** Stops the calls until the page shows again. */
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
