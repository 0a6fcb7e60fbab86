import { storeToRefs } from 'pinia'
import { onMounted, ref, watch } from 'vue'
import { isApp } from '@/platform/build'
import { getLocationPermission } from '@/platform/location'
import { useAddressStore } from '@/store/modules/address'
import { useUserStore } from '@/store/modules/user'
import { newestWanted } from '@/utils/late-answers'
import { readPrivacyAgreement } from '@/utils/privacy'

/** Decides whether to ask a guest for a delivery address: if there is none yet, and the app may not locate them. */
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

/** Whether the customer has accepted the privacy policy. Only the mini program needs that before it may locate them. */
async function readConsent() {
  if (isApp)
    return true
  const [error, isAgreed] = await readPrivacyAgreement()
  if (error)
    throw error
  return isAgreed
}
