import type { InjectionKey, Ref } from 'vue'
import { onHide, onShow } from '@dcloudio/uni-app'
import { inject, provide, ref, watch } from 'vue'

const SHOWN: InjectionKey<Ref<boolean>> = Symbol('page shown')

/** Whether the page that holds the calling component is on screen. */
export function usePageShown() {
  // What appears late on a page that has been left learns it from those above.
  const known = inject(SHOWN, undefined)
  if (known)
    return known
  const isPageShown = ref(true)
  onShow(() => void (isPageShown.value = true))
  onHide(() => void (isPageShown.value = false))
  provide(SHOWN, isPageShown)
  return isPageShown
}

/** Each time the customer comes back to the page that holds the calling component; not when it opens. */
export function onReturn(act: () => unknown) {
  watch(usePageShown(), isShown => isShown && act())
}
