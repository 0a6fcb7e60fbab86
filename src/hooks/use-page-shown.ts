import { onHide, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'

/** Whether the page that holds the calling component is on screen. */
export function usePageShown() {
  const isPageShown = ref(true)
  onShow(() => void (isPageShown.value = true))
  onHide(() => void (isPageShown.value = false))
  return isPageShown
}
