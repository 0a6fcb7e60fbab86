import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'
import { useLocationStore } from '@/store/modules/location'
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
  const place = useLocationStore()
  const once = oneAtATime()

  async function update() {
    try {
      await place.updateLocation({ force: true })
      return true
    }
    catch (error) {
      console.error('获取位置失败:', error)
      return false
    }
  }

  return () => once('locate', async () => {
    if (!isApp && !(await readPrivacyAgreement())[1])
      return askForConsent()
    const isDenied = await getLocationPermission() === 'denied'
    if (isDenied && isApp)
      return usePermissionStore().navigateToAppSettings()
    if (!await update() && isDenied)
      explain()
  })
}
