import { storeToRefs } from 'pinia'
import { onMounted, ref, watch } from 'vue'
import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'
import { useAddressStore } from '@/store/modules/address'
import { useUserStore } from '@/store/modules/user'
import { newestWanted } from '@/utils/late-answers'
import { readPrivacyAgreement } from '@/utils/privacy'

/** Whether a guest must say where the goods go, since the app may not find out. */
export function useNoLocation() {
  const { isDefaultAddress, isUserOperated } = storeToRefs(useAddressStore())
  const { isLogin } = storeToRefs(useUserStore())
  const isAsked = ref(false)
  const ask = newestWanted()

  async function check() {
    const isWanted = ask()
    if (!isDefaultAddress.value)
      return void (isAsked.value = false)
    try {
      const mayLocate = await readConsent() && await getLocationPermission() === 'authorized'
      if (isWanted())
        isAsked.value = !mayLocate && !isUserOperated.value && !isLogin.value
    }
    catch (error) {
      console.error(error)
    }
  }

  onMounted(check)
  watch([isDefaultAddress, isLogin], check)

  return { isAsked, check }
}

/** The mini program may locate only who agreed to the privacy policy. */
async function readConsent() {
  if (isApp)
    return true
  const [error, isAgreed] = await readPrivacyAgreement()
  if (error)
    throw error
  return isAgreed
}
