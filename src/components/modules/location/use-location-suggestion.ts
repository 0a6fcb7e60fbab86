import type { LocationPermission } from '@/platform/location'
import { ref, watch } from 'vue'
import { useLocationPermission } from '@/hooks/place/use-location-permission'
import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'
import { useLocationStore } from '@/store/modules/location'
import { usePermissionStore } from '@/store/modules/permission'
import { TipType, useTipStore } from '@/store/modules/tip'
import { readPrivacyAgreement } from '@/utils/privacy'

interface Settings {
  oneTime?: boolean
  allwaysShow?: boolean
}

interface Ways {
  /** To the privacy policy, in WeChat. */
  askForConsent: () => void
  /** Where the switch is that WeChat's user has to find. */
  explain: () => void
}

/** When to suggest that the phone may be located, and what a yes leads to. */
export function useLocationSuggestion(settings: Settings, { askForConsent, explain }: Ways) {
  const tips = useTipStore()
  const place = useLocationStore()
  const isVisible = ref(false)
  let permission: LocationPermission = 'authorized'

  const { pause } = useLocationPermission((answer) => {
    permission = answer
    const isUnwanted = settings.oneTime && !tips.canShow(TipType.POSITION_AUTHORIZATION)
    isVisible.value = !isUnwanted && (permission !== 'authorized' || Boolean(settings.allwaysShow))
  })
  watch(() => place.location, () => isVisible.value = false)

  /** Asks for the permission when that is still possible. */
  async function locate() {
    try {
      await place.updateLocation({ force: true })
      return true
    }
    catch {
      return false
    }
  }

  async function enable() {
    if (!isApp && !(await readPrivacyAgreement())[1])
      return askForConsent()
    if (permission === 'authorized' || permission === 'not determined')
      return void locate()
    if (permission !== 'denied')
      return
    if (isApp || await getLocationPermission() === 'authorized')
      return usePermissionStore().navigateToAppSettings()
    if (!await locate())
      explain()
  }

  function close() {
    pause()
    isVisible.value = false
    if (settings.oneTime)
      tips.dontShow(TipType.POSITION_AUTHORIZATION)
  }

  return { isVisible, enable, close }
}
