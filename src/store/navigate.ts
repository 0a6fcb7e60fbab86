import type { NavTarget } from '@/utils/navigation'
import { throttle } from 'es-toolkit'
import { openTarget } from '@/utils/navigation'
import { trackEvent } from './track-event'

export interface NavTracking {
  trackName?: string
  module_name?: string
  function_id?: string
  function_name?: string
}

const TAP_INTERVAL = 300

const follow = throttle((target: NavTarget, { trackName, module_name, function_id, function_name }: NavTracking) => {
  if (trackName)
    trackEvent(trackName, { module_name, function_id, function_name })
  openTarget(target)
}, TAP_INTERVAL, { edges: ['leading'] })

/** Opens the page where a coupon can be used, by default the categories tab. */
export const spendCoupon = ({ app_pathurl }: { app_pathurl?: string }) => navigate({ path: app_pathurl || '/pages/products/index' })

/** Opens what a tap leads to, and records the tap. Ignores a second tap within 300 ms, even on something else. */
export async function navigate(target: NavTarget, tracking: NavTracking = {}) {
  follow(target, tracking)
}
