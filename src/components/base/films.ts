import { computed } from 'vue'
import { createSeenNow } from '@/hooks/page/seen-now'
import { isApp, isSimulated } from '@/platform/build'
import { isAnyPopupOpen } from './qor-popup/use-popup'

/** Whether films play in the phone's own player, as in the phone app. It lies above the page and takes its touches. */
export const hasOwnPlayer = isApp && !isSimulated

const covers = createSeenNow()

/** Whether a popup or another overlay lies over the page, so that films have to make way. */
export const isPageCovered = computed(() => isAnyPopupOpen.value || covers.hasAny.value)

/** For an overlay that is no popup: films make way for the calling component while it is shown. */
export const coverFilms = covers.follow
