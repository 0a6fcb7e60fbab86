import type { Numeric } from './numeric'
import type { StoreRecord } from '@/api/types'
import { toNumber } from './numeric'

/** Orders of the store may come from a warehouse nearby. */
export function isFromWarehouse({ entity_store_id, alias_name }: Pick<StoreRecord, 'entity_store_id' | 'alias_name'>) {
  return toNumber(entity_store_id) > 0 || Boolean(alias_name)
}

/** A store's `status` as text, as the services mostly write it: 0 is a closed store. */
export const readStatus = (status: Numeric) => String(status ?? '')
