import { computed } from 'vue'
import { createSeenNow } from '@/hooks/page/seen-now'
import { isApp, isSimulated } from '@/platform/build'
import { isAnyPopupOpen } from './qor-popup/use-popup'

/** The phone app plays films in the phone's own player, which lies above the page and takes its touches. */
export const hasOwnPlayer = isApp && !isSimulated

const covers = createSeenNow()

/** Whether films have to make way for what lies over the page. */
export const isPageCovered = computed(() => isAnyPopupOpen.value || covers.hasAny.value)

/** For what lies over its page and is no popup. */
export const coverFilms = covers.follow
