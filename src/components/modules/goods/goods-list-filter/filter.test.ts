/*
 * Checks the functions that turn a filter into the next one after a tap, and the one that picks
 * the type to show. The filter functions are called in chains, each on the result of the one
 * before.
 */
import type { ProductListFilter } from './filter'
import { expect, it } from 'vitest'
import { BusinessType, GoodsSortField, SortOrder } from '@/constants/goods'
import { getShownType, toggleSales, toggleType, turnPrice } from './filter'

const { ALL, INSTANT_DELIVERY, PRE_SALE, NATIONWIDE_DELIVERY } = BusinessType
const start: ProductListFilter = { categoryId: '101', businessType: null }

it('sorts by price up, down and not at all; by sales or not; never by both', () => {
  const cheapest = turnPrice(start)
  const dearest = turnPrice(cheapest)
  expect(cheapest).toMatchObject({ sortField: GoodsSortField.PRICE, sortType: SortOrder.ASC })
  expect(dearest).toMatchObject({ sortField: GoodsSortField.PRICE, sortType: SortOrder.DESC })
  // The third turn leads back to the unsorted start, completing the cycle of ascending, descending
  // and none.
  expect(turnPrice(dearest)).toEqual(start)

  // Starts from a filter sorted by price, to show that sorting by sales replaces it.
  const bestSelling = toggleSales(dearest)
  expect(bestSelling).toMatchObject({ sortField: GoodsSortField.SALES_VOLUME, sortType: SortOrder.DESC })
  expect(toggleSales(bestSelling)).toEqual(start)
})

// A choice that isn't on offer gives way to the first type offered, but ALL stays although the
// list doesn't contain it.
it.each([
  [null, [INSTANT_DELIVERY, PRE_SALE], INSTANT_DELIVERY],
  [PRE_SALE, [INSTANT_DELIVERY, PRE_SALE], PRE_SALE],
  [NATIONWIDE_DELIVERY, [INSTANT_DELIVERY], INSTANT_DELIVERY],
  [ALL, [INSTANT_DELIVERY], ALL],
  [null, [], undefined],
])('with %s chosen and %j on offer shows %s', (businessType, offered, shown) => {
  expect(getShownType({ businessType }, offered)).toBe(shown)
})

it('shows all goods after a tap on the type that shows, also before anything was chosen', () => {
  const offered = [INSTANT_DELIVERY, PRE_SALE]
  // Nothing is chosen yet, but INSTANT_DELIVERY already shows as the first on offer, so tapping it
  // switches it off.
  expect(toggleType(start, INSTANT_DELIVERY, offered).businessType).toBe(ALL)
  expect(toggleType(start, PRE_SALE, offered).businessType).toBe(PRE_SALE)
})
