import type { AddressRecord } from '@/api/types'
import { isSameId, toNumber } from '@/utils/numeric'

const PRE_SALE_TENANT = '105'

/** Whether the address belongs to pre-sales, where goods are sold before they are in stock. */
export const isPreSaleAddress = ({ tenant_id }: AddressRecord) => isSameId(tenant_id, PRE_SALE_TENANT)

/** Whether the address has a point on the map. */
export const isLocated = ({ latitude, longitude }: AddressRecord) => Boolean(toNumber(latitude) && toNumber(longitude))
