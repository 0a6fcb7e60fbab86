import { useLocate } from '@/components/modules/location/use-locate'
import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'
import { usePermissionStore } from '@/store/modules/permission'
import { oneAtATime } from '@/utils/one-at-a-time'
import { readPrivacyAgreement } from '@/utils/privacy'

interface Ways {
  /** To the privacy policy, in WeChat. */
  askForConsent: () => void
  /** Where the switch is that WeChat's user has to find. */
  explain: () => void
}

/** The game wants to know the city. */
export function useGameLocation({ askForConsent, explain }: Ways) {
  const once = oneAtATime()
  const locate = useLocate(explain)

  return () => once('locate', async () => {
    if (!isApp && !(await readPrivacyAgreement())[1])
      return askForConsent()
    const permission = await getLocationPermission()
    if (permission === 'denied' && isApp)
      return usePermissionStore().navigateToAppSettings()
    return locate(permission === 'authorized')
  })
}
