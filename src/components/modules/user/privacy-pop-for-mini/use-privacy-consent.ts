import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { onShow } from '@dcloudio/uni-app'
import { onMounted, ref } from 'vue'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { isApp } from '@/platform/build'
import { useLocationStore } from '@/store/modules/location'
import { PRIVACY_ANSWERED, PRIVACY_STORAGE_KEY, readPrivacyAgreement } from '@/utils/privacy'
import { whenThere } from '@/utils/when-there'

export interface PrivacyEmit {
  (event: 'agree' | 'disagree'): void
}

const SINGLE_PAGE_SCENE = 1154

/** Asks the mini program's user for consent, and keeps the answer. */
export function usePrivacyConsent(emit: PrivacyEmit) {
  const dialog = ref<PopupHandle>()
  /** Whether the question has been asked. It is drawn only then, because most customers have answered it long ago. */
  const isAsked = ref(false)
  const asksByItself = !isApp && !isSinglePage()
  let checking = false
  let isWaiting = false

  function ask() {
    isAsked.value = true
    isWaiting = true
    whenThere(dialog, popup => popup.open())
  }

  async function open() {
    const [, agreed] = await readPrivacyAgreement()
    if (!agreed)
      ask()
  }

  async function checkOnce() {
    if (!asksByItself || checking)
      return
    checking = true
    await check()
    checking = false
  }

  async function check() {
    const [unanswered, agreed] = await readPrivacyAgreement()
    if (agreed)
      return dialog.value?.silentClose()
    if (!unanswered)
      return
    if (!await hasEarlierConsent())
      return ask()
    isWaiting = true
    if (await save(true))
      uni.$emit(PRIVACY_ANSWERED, true)
  }

  async function agree() {
    if (!await save(true))
      return
    uni.$emit(PRIVACY_ANSWERED, true)
    useLocationStore().updateLocation().catch(console.error)
  }

  async function disagree() {
    if (await save(false))
      uni.$emit(PRIVACY_ANSWERED, false)
  }

  // Several parts of a page may have asked, each for its own reason. One answer counts for all of them.
  useAppEvent(PRIVACY_ANSWERED, (agreed: boolean) => {
    if (!isWaiting)
      return
    isWaiting = false
    dialog.value?.silentClose()
    emit(agreed ? 'agree' : 'disagree')
  })
  onMounted(checkOnce)
  onShow(checkOnce)

  return { dialog, isAsked, open, agree, disagree }
}

/** Whether WeChat shows only a single shared page, on which it allows little more than looking. */
function isSinglePage() {
  const { scene, mode, apiCategory }: { scene: number, mode?: string, apiCategory?: string } = uni.getLaunchOptionsSync()
  return mode === 'singlePage' || scene === SINGLE_PAGE_SCENE || apiCategory === 'browseOnly'
}

/** Whether the customer has used an earlier mini program, and has already agreed there. */
async function hasEarlierConsent() {
  try {
    const { data } = await uni.getStorage({ key: 'sso' })
    return Boolean(data)
  }
  catch (error) {
    console.error(error)
    return false
  }
}

async function save(agreed: boolean) {
  try {
    await uni.setStorage({ key: PRIVACY_STORAGE_KEY, data: JSON.stringify(agreed) })
    return true
  }
  catch (error) {
    console.error(error)
    return false
  }
}
