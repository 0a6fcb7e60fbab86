import { isApp } from '@/platform/build'
import { usePermissionStore } from '@/store/modules/permission'

/** Where the phone's owner lets the app, or the mini program, locate. */
export function openLocationSettings() {
  if (isApp)
    usePermissionStore().navigateToAppSettings()
  else
    uni.openSetting({})
}
