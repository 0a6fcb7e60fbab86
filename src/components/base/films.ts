import { computed, onScopeDispose, shallowReactive, watchEffect } from 'vue'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { isApp, isSimulated } from '@/platform/build'
import { isAnyPopupOpen } from './qor-popup/use-popup'

/** The phone app plays films in the phone's own player, which lies above the page and takes its touches. */
export const hasOwnPlayer = isApp && !isSimulated

const covers = shallowReactive(new Set<object>())

/** Whether films have to make way for what lies over the page. */
export const isPageCovered = computed(() => isAnyPopupOpen.value || covers.size > 0)

/** For what lies over its page and is no popup. */
export function coverFilms(isShown: () => boolean) {
  const cover = {}
  const isPageShown = usePageShown()
  watchEffect(() => covers[isPageShown.value && isShown() ? 'add' : 'delete'](cover))
  onScopeDispose(() => covers.delete(cover))
}
