import type { Numeric } from './numeric'
import type { StoreRecord } from '@/api/types'
import { toNumber } from './numeric'

/** Whether the store's orders may come from a warehouse nearby. */
export function isFromWarehouse({ entity_store_id, alias_name }: Pick<StoreRecord, 'entity_store_id' | 'alias_name'>) {
  return toNumber(entity_store_id) > 0 || Boolean(alias_name)
}

/** Returns a store's `status` as text, as most services send it. The number 0 is a status too: the store is closed. */
export const readStatus = (status: Numeric) => String(status ?? '')
