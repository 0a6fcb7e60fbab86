import type { SharedLink } from '@/api/sharing'
import { computed, nextTick, shallowRef } from 'vue'
import { startInvitation } from '@/api/sharing'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useNearestStore } from '@/hooks/place/use-nearest-store'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useShareImage } from '@/hooks/share/use-share-image'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'

const OPENING_DELAY = 500

/** Starts an invitation into the member programme. `showWays` lets the member choose how to send it to a friend. */
export function useInvitationStart(showWays: () => void) {
  const { storeId } = useStoreInfo()
  // A link opens the page before a store is found.
  useNearestStore()
  const page = usePageMoves()
  const once = oneAtATime()
  const { miniCodeImg, getMiniCodeImage, retryMiniCode } = useShareImage()

  const invitation = shallowRef<SharedLink>()
  const link = computed(() => invitation.value
    ? pageUrl('/pages/subpackages/member-benefits/invite-verify/index', { token: invitation.value.token })
    : '')

  const invite = () => once('invite', async () => {
    const isHere = stillWanted(page.getAbsences)
    const isSameMember = stillWanted(getCustomer)
    try {
      const started = await startInvitation(storeId.value)
      if (!isSameMember())
        return
      invitation.value = started
      await getMiniCodeImage(started.boost_invite_id)
      await nextTick()
      if (isHere() && isSameMember())
        page.ifStillHere(showWays, { after: OPENING_DELAY })
    }
    catch (error) {
      console.error(error)
    }
  })

  return { invitation, link, invite, isInviting: computed(() => once.isBusy('invite')), miniCodeImg, retryMiniCode }
}
