import { BusinessType, GoodsSortField, SortOrder } from '@/constants/goods'

/** What the customer wants to see of a goods list, and in which order. */
export interface ProductListFilter {
  categoryId?: string
  /** None: the order of the services. */
  sortField?: GoodsSortField
  sortType?: SortOrder
  /** Null: nothing was chosen yet. */
  businessType: BusinessType | null
}

const UNSORTED = { sortField: undefined, sortType: undefined }

/** What a list shows: the customer's choice if it is on offer, else the first kind that there is. */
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

/** Cheapest first, dearest first, unsorted. */
export function turnPrice(filter: ProductListFilter): ProductListFilter {
  if (filter.sortField !== GoodsSortField.PRICE)
    return { ...filter, sortField: GoodsSortField.PRICE, sortType: SortOrder.ASC }
  return filter.sortType === SortOrder.ASC ? { ...filter, sortType: SortOrder.DESC } : { ...filter, ...UNSORTED }
}
