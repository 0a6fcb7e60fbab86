import type { CartBill, CartCheckItem, CartData, CartLine } from '@/api/cart-data'
import type { GoodsItem } from '@/api/goods'
import { BusinessType, CartType, PromotionTempType, StockStatus } from '@/constants/goods'
import { isSameId, isSet, toNumber } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'

/** Goods lists don't count pieces from these promotions, because the customer has not added them from a goods list. */
const APART = [PromotionTempType.POINT_COLLECTION, PromotionTempType.TASTE_TEST]

export const billsOf = ({ hour, book }: CartData): CartBill[] => [...hour?.bill ?? [], ...book.flatMap(({ bill }) => bill)]

/** Every line that can be ordered, without gifts and exchanged goods. */
export function linesOf(cart: CartData): CartLine[] {
  return [...billsOf(cart).flatMap(({ list }) => list), ...cart.nationwide?.list ?? []]
}

/** The chosen lines that can be ordered, with gifts and exchange goods, in the sequence that the order will have. */
export function settledLines(cart: CartData): CartLine[] {
  const all = [
    ...cart.hour?.full_court?.exchange_sale ?? [],
    ...billsOf(cart).flatMap(({ list, exchange_sale, free_sale }) => [...list, ...exchange_sale, ...free_sale]),
    ...cart.nationwide?.list ?? [],
  ]
  return all.filter(({ is_lack, is_selected, is_disable_property }) =>
    is_lack !== StockStatus.OUT_OF_STOCK && isSet(is_selected) && !isSet(is_disable_property))
}

export function toCheckItem(line: CartLine): CartCheckItem {
  const { cart_id, cart_type, name, goods_id, h6_uuid, pic_url, property_list, bill_key, bill_id, temp_type } = line
  const { try_activity_id, order_delivery_type, cart_business_type, delivery_id, free_confirm } = line
  return {
    cart_id,
    quantity: line.cart_num,
    cart_type,
    name,
    goods_id,
    h6_uuid,
    retail_price: toNumber(line.retail_price),
    pic_url,
    property_list,
    bill_key,
    bill_id,
    temp_type,
    try_activity_id,
    order_delivery_type,
    cart_business_type,
    delivery_id,
    ...(free_confirm ? { free_confirm } : undefined),
  }
}

/** The fields that identify a line in the requests that change its number of pieces. */
export function lineFields({ cart_id, goods_id, h6_uuid, try_activity_id, business_type }: CartLine) {
  return { cart_id, goods_id, h6_uuid, try_activity_id: try_activity_id ?? '', business_type }
}

export const propertyIdsOf = ({ property_list }: CartLine) => listOf(property_list).map(({ id }) => id)

/** Finds a chosen pre-sale line for which the customer still has to choose a delivery or pickup time. */
export function findLineWithoutSlot({ book }: CartData) {
  return book.flatMap(({ bill }) => bill).flatMap(({ list }) => list).find(({ is_selected, delivery_at_name }) => is_selected === 1 && !delivery_at_name?.trim())
}

const countPieces = (lines: CartLine[]) => lines.reduce((sum, { cart_num }) => sum + toNumber(cart_num), 0)

/** The counts that goods lists show for one goods. */
export function countGoods(cart: CartData, goodsId: string, businessType?: BusinessType): Pick<GoodsItem, 'cart_num' | 'taste_fresh_num'> {
  const isThis = ({ goods_id }: CartLine) => isSameId(goods_id, goodsId)
  const lines = billsOf(cart)
    .filter(({ promotion_bill }) => !APART.includes(toNumber(promotion_bill.temp_type)))
    .flatMap(({ list }) => list)
    .filter(line => isThis(line) && line.cart_type !== CartType.POINT_REDEMPTION)
  return {
    cart_num: businessType === BusinessType.NATIONWIDE_DELIVERY
      ? toNumber(cart.nationwide?.list.find(isThis)?.cart_num)
      : countPieces([...lines, ...cart.lack_list.filter(isThis)]),
    taste_fresh_num: countPieces(lines.filter(({ temp_type }) => toNumber(temp_type) === PromotionTempType.TASTE_FRESH)),
  }
}

/** Describes what an order of the chosen lines would contain, as a text that shows whether the choice has changed. */
export function describeChoice(cart: CartData | null) {
  return JSON.stringify(cart && settledLines(cart).map(line => [toCheckItem(line), line.delivery_at_name]))
}
