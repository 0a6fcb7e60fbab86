import { BusinessType, GoodsSortField, SortOrder } from '@/constants/goods'

/** What the customer wants to see of a goods list, and in which order. */
export interface ProductListFilter {
  categoryId?: string
  /** Without it, the goods stay in the order in which the services send them. */
  sortField?: GoodsSortField
  sortType?: SortOrder
  /** Null if the customer has not chosen one yet. */
  businessType: BusinessType | null
}

const UNSORTED = { sortField: undefined, sortType: undefined }

/** The kind of goods that a list shows: the customer's choice if it is offered, or else the first in `offered`. */
export function getShownType({ businessType }: ProductListFilter, offered: BusinessType[]): BusinessType | undefined {
  const isOffered = businessType !== null && [BusinessType.ALL, ...offered].includes(businessType)
  return isOffered ? businessType : offered[0]
}

export function toggleType(filter: ProductListFilter, type: BusinessType, offered: BusinessType[]): ProductListFilter {
  return { ...filter, businessType: getShownType(filter, offered) === type ? BusinessType.ALL : type }
}

export function toggleSales(filter: ProductListFilter): ProductListFilter {
  if (filter.sortField === GoodsSortField.SALES_VOLUME)
    return { ...filter, ...UNSORTED }
  return { ...filter, sortField: GoodsSortField.SALES_VOLUME, sortType: SortOrder.DESC }
}

/** Switches to the next order by price: cheapest first, then dearest first, then unsorted. */
export function turnPrice(filter: ProductListFilter): ProductListFilter {
  if (filter.sortField !== GoodsSortField.PRICE)
    return { ...filter, sortField: GoodsSortField.PRICE, sortType: SortOrder.ASC }
  return filter.sortType === SortOrder.ASC ? { ...filter, sortType: SortOrder.DESC } : { ...filter, ...UNSORTED }
}
