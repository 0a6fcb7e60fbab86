import type { ChangedLines } from '@/api/checkout'
import { storeToRefs } from 'pinia'
import { onUnmounted, watch } from 'vue'
import { usePageMoves } from '@/hooks/use-page-moves'
import { getCustomer } from '@/store/shopping-context'
import { useAccountHandler } from '../stores/use-account-handler'

/** Another page has changed the address, the cards or the membership. */
const ACCOUNT_CHANGED = 'order_account_refresh'
/** By then the login page lies above, if one opens. */
const LOGIN_OPENING = 500

/** Keeps the proposal with what changes elsewhere while the page is open. */
export function useOrderNews(showChanges: (lines?: ChangedLines) => void) {
  const account = useAccountHandler()
  const { deliveryAddress } = storeToRefs(account)

  const renew = async (forced: boolean) => showChanges(await account.refresh({ forced }))

  const renewAll = () => void renew(true)
  uni.$on(ACCOUNT_CHANGED, renewAll)
  onUnmounted(() => uni.$off(ACCOUNT_CHANGED, renewAll))

  watch(() => deliveryAddress.value.id, () => renew(false))

  // The order belongs to the cart of who has settled it.
  const { goBack } = usePageMoves()
  watch(getCustomer, () => {
    account.resetData()
    goBack({ after: LOGIN_OPENING })
  })
}
