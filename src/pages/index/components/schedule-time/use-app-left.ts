import type { Ref } from 'vue'
import { onHide, onShow } from '@dcloudio/uni-app'
import { onUnmounted, watch } from 'vue'
import { getTopPage } from '@/utils/current-page'

/** Calls `comeBack` when the customer returns after leaving the app, not just the page, while `isOpen` was set. */
export function useAppLeft(isOpen: Ref<boolean>, comeBack: () => void) {
  let page: object | undefined
  let wasOpen = false
  let isLeft = false

  // The page is hidden together with the app. Which of the two events comes first depends on the phone.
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
