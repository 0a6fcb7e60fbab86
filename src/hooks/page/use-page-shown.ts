import { onHide, onShow } from '@dcloudio/uni-app'
import { ref, watch } from 'vue'

/** Whether the page that holds the calling component is on screen. */
export function usePageShown() {
  const isPageShown = ref(true)
  onShow(() => void (isPageShown.value = true))
  onHide(() => void (isPageShown.value = false))
  return isPageShown
}

/** Each time the customer comes back to the page that holds the calling component; not when it opens. */
export function onReturn(act: () => unknown) {
  watch(usePageShown(), isShown => isShown && act())
}
