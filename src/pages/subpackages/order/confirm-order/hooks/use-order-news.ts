import type { ChangedLines } from '@/api/checkout'
import { storeToRefs } from 'pinia'
import { onUnmounted, watch } from 'vue'
import { useAccountHandler } from '../stores/use-account-handler'

/** Another page has changed the address, the cards or the membership. */
const ACCOUNT_CHANGED = 'order_account_refresh'

/** Keeps the proposal with what changes elsewhere while the page is open. */
export function useOrderNews(showChanges: (lines?: ChangedLines) => void) {
  const account = useAccountHandler()
  const { deliveryAddress } = storeToRefs(account)

  const renew = async (forced: boolean) => showChanges(await account.refresh({ forced }))

  const renewAll = () => void renew(true)
  uni.$on(ACCOUNT_CHANGED, renewAll)
  onUnmounted(() => uni.$off(ACCOUNT_CHANGED, renewAll))

  watch(() => deliveryAddress.value.id, () => renew(false))
}
