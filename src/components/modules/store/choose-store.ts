import type { StoreRecord } from '@/api/types'
import { useStoreStore } from '@/store/modules/store'
import { trackEvent } from '@/store/track-event'

/** Changes to the store that the customer has chosen. Returns false if it offers neither delivery nor pickup. */
export function chooseStore(record: StoreRecord) {
  const stores = useStoreStore()
  trackEvent('mp_zava_store_list_switch_store_clk', {
    extra_json: JSON.stringify({ from_store_id: stores.storeId, to_store_id: record.store_id }),
  })
  try {
    stores.setCurrentStore(record, true)
    return true
  }
  catch (error) {
    console.error(error)
    return false
  }
}
