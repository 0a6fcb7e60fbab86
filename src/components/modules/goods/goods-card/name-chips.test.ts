/*
 * Checks getDeliveryView and getNameChips as pure functions, with no store or mounted component.
 * The first table varies the kind of goods, the kind the list shows and the customer's delivery;
 * the second covers flags that arrive as text.
 */
import { expect, it } from 'vitest'
import { DeliveryType } from '@/constants/delivery'
import { BusinessType } from '@/constants/goods'
import { getDeliveryView, getNameChips } from './name-chips'

const { ALL, INSTANT_DELIVERY, PRE_SALE, HOUR_NATIONWIDE_DELIVERY, NATIONWIDE_DELIVERY } = BusinessType

it.each([
  [INSTANT_DELIVERY, ALL, DeliveryType.HELAN_DELIVERY, []],
  [PRE_SALE, ALL, DeliveryType.HELAN_DELIVERY, ['isPresale']],
  [NATIONWIDE_DELIVERY, ALL, DeliveryType.HELAN_DELIVERY, ['isNationwide']],
  [NATIONWIDE_DELIVERY, ALL, DeliveryType.NATIONWIDE_DELIVERY, []],
  [HOUR_NATIONWIDE_DELIVERY, ALL, DeliveryType.HELAN_DELIVERY, ['showNationwideSubTag']],
  [HOUR_NATIONWIDE_DELIVERY, NATIONWIDE_DELIVERY, DeliveryType.HELAN_DELIVERY, ['isNationwide', 'showInstantSubTag']],
  [HOUR_NATIONWIDE_DELIVERY, NATIONWIDE_DELIVERY, DeliveryType.NATIONWIDE_DELIVERY, []],
])('tells how a goods of kind %i comes, in a list of kind %i under delivery %i', (tab_type, filter, deliveryType, said) => {
  const view = getDeliveryView({ goods_id: '1', tab_type }, filter, deliveryType)
  // Keeps the names of the flags that are true, in the order in which getDeliveryView returns
  // them, so 'isNationwide' has to stand before 'showInstantSubTag' in the table.
  expect(Object.entries(view).filter(([, applies]) => applies).map(([name]) => name)).toEqual(said)
})

// The text '0' is truthy in JavaScript, so a plain truth check would give the second row a chip.
it.each([
  [{ is_new: '1' }, ['新品']],
  [{ is_new: '0', is_new_online: '0' }, []],
])('reads the flags of a new goods also as text: %j', (flags, texts) => {
  const chips = getNameChips({ goods_id: '1', ...flags }, { nationwide: false, flashSale: false })
  expect(chips.map(({ text }) => text)).toEqual(texts)
})
