import type { Ref } from 'vue'
import { onHide, onShow } from '@dcloudio/uni-app'
import { onUnmounted, watch } from 'vue'
import { getTopPage } from '@/utils/current-page'

/** Tells when the customer comes back who left the app, and not only the page, while something was open. */
export function useAppLeft(isOpen: Ref<boolean>, comeBack: () => void) {
  let page: object | undefined
  let wasOpen = false
  let isLeft = false

  // The page hides with the app: which of the two is told first depends on the phone.
  const leave = () => void (isLeft = getTopPage() === page)

  watch(isOpen, (opened) => {
    if (opened)
      page = getTopPage()
  })
  onHide(() => void (wasOpen = isOpen.value))
  onShow(() => {
    const isBack = wasOpen && isLeft
    wasOpen = isLeft = false
    if (isBack)
      comeBack()
  })
  uni.onAppHide(leave)
  onUnmounted(() => uni.offAppHide(leave))
}
