import type { GoodsItem } from '@/api/goods'
import type { PropertyValue } from '@/api/goods-specs'
import type { Numeric } from '@/utils/numeric'
import { CartType, StockStatus } from '@/constants/goods'
import { toDecimal } from '@/utils/numeric'

export const isInStock = ({ is_lack }: { is_lack?: StockStatus }) => is_lack !== StockStatus.OUT_OF_STOCK

/** Returns the entry that the customer asked for. If it is sold out or missing, one that can be bought is preferred. */
export function pickEntry<Entry extends GoodsItem>(entries: Entry[], goodsId: string) {
  const isWanted = ({ goods_id }: Entry) => goods_id === goodsId
  return entries.find(entry => isWanted(entry) && isInStock(entry))
    ?? entries.find(isInStock)
    ?? entries.find(isWanted)
    ?? entries[0]
}

/** Returns the first price that is given. 0 counts as a price, an empty text does not. */
const firstPrice = (...prices: Numeric[]) => prices.find(price => price !== null && price !== undefined && price !== '') ?? 0

/** Returns the entry at its taste-fresh price, if it has one. */
export function applyOwnOffer<Entry extends GoodsItem>(entry: Entry): Entry {
  return entry.taste_fresh_bill_id ? { ...entry, promotion_price: entry.taste_fresh_price } : entry
}

/** Returns the entry at the price of the offer from which the customer opened the sheet, such as an exchange. */
export function applyOffer<Entry extends GoodsItem>(entry: Entry, { cart_type, promotion_price, less_quantity, try_activity_id, retail_price }: GoodsItem): Entry {
  // Goods for a taste test have a price of their own.
  if (try_activity_id)
    return { ...entry, promotion_price: firstPrice(promotion_price, retail_price) }
  switch (cart_type) {
    case CartType.EXCHANGE:
      return { ...entry, promotion_price, goods_quantity: less_quantity ?? entry.goods_quantity }
    case CartType.POINT_COLLECTION:
      return { ...entry, promotion_price }
    case CartType.GIFT:
      return { ...entry, promotion_price: 0 }
    case CartType.POINT_REDEMPTION:
      return { ...entry, cart_type, promotion_price }
    default:
      return applyOwnOffer(entry)
  }
}

export function getBatchPrice({ taste_fresh_price, promotion_price, retail_price }: GoodsItem) {
  return firstPrice(taste_fresh_price, promotion_price, retail_price)
}

const surcharge = ({ retail_price, quantity }: PropertyValue) => toDecimal(retail_price).times(toDecimal(quantity))

/** What a property adds to the price of a piece, as decimal text; empty when it is free. */
export function getSurcharge(value: PropertyValue) {
  const amount = surcharge(value)
  return amount.isZero() ? '' : amount.toFixed()
}

/** The price of one piece with its properties, as decimal text. */
export function getUnitPrice({ promotion_price, retail_price }: GoodsItem, values: PropertyValue[]) {
  const base = toDecimal(firstPrice(promotion_price, retail_price))
  return values.reduce((total, value) => total.plus(surcharge(value)), base).toFixed()
}
