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
  /** Asks the customer to agree to the privacy policy, in WeChat. */
  askForConsent: () => void
  /** Shows where the customer has to allow locating in WeChat's settings. */
  explain: () => void
}

/** Decides when to suggest that the customer allows locating, and what happens if the customer agrees. */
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

  /** Locates the phone, which asks for the permission if that is still possible. Returns whether it has worked. */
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
