import { useLocate } from '@/components/modules/location/use-locate'
import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'
import { usePermissionStore } from '@/store/modules/permission'
import { oneAtATime } from '@/utils/one-at-a-time'
import { readPrivacyAgreement } from '@/utils/privacy'

interface Ways {
  /** In the mini program: asks the customer to agree to the privacy policy. */
  askForConsent: () => void
  /** Shows the customer how to allow the app to locate them. */
  explain: () => void
}

/** Returns a function that locates the customer, because the game needs their city. Asks for permission if needed. */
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
