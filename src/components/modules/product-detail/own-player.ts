import { computed } from 'vue'
import { isAnyPopupOpen } from '@/components/base/qor-popup/use-popup'
import { isApp, isSimulated } from '@/platform/build'

/** A phone lays a player of its own over the app's pages, which takes all touches on it. */
export const hasOwnPlayer = isApp && !isSimulated

/** It would lie above the popup, too. */
export const isPlayerHidden = computed(() => hasOwnPlayer && isAnyPopupOpen.value)
