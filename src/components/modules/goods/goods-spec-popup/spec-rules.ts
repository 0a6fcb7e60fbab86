import type { GoodsItem } from '@/api/goods'
import type { GoodsSpecs, PropertyValue } from '@/api/goods-specs'
import type { Numeric } from '@/utils/numeric'
import { CartType, StockStatus } from '@/constants/goods'
import { toDecimal } from '@/utils/numeric'

export const isInStock = ({ is_lack }: { is_lack?: StockStatus }) => is_lack !== StockStatus.OUT_OF_STOCK

/** The entry that the shopper asked for, or else one that can be bought. */
export function pickEntry(entries: GoodsSpecs[], goodsId: string) {
  const isWanted = ({ goods_id }: GoodsSpecs) => goods_id === goodsId
  return entries.find(entry => isWanted(entry) && isInStock(entry))
    ?? entries.find(isInStock)
    ?? entries.find(isWanted)
    ?? entries[0]
}

/** The first price that there is; a price of 0 is one, an empty text is none. */
const firstPrice = (...prices: Numeric[]) => prices.find(price => price !== null && price !== undefined && price !== '') ?? 0

/** At the taste-fresh price, where the goods has one. */
export function applyOwnOffer(entry: GoodsSpecs): GoodsSpecs {
  return entry.taste_fresh_bill_id ? { ...entry, promotion_price: entry.taste_fresh_price } : entry
}

/** At the price of the offer that the shopper comes from. */
export function applyOffer(entry: GoodsSpecs, { cart_type, promotion_price, less_quantity, try_activity_id, retail_price }: GoodsItem): GoodsSpecs {
  // A portion for a test has a price of its own.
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

export function getBatchPrice({ taste_fresh_price, promotion_price, retail_price }: GoodsSpecs) {
  return firstPrice(taste_fresh_price, promotion_price, retail_price)
}

const surcharge = ({ retail_price, quantity }: PropertyValue) => toDecimal(retail_price).times(toDecimal(quantity))

/** What a property adds to the price of a piece, as decimal text; empty when it is free. */
export function getSurcharge(value: PropertyValue) {
  const amount = surcharge(value)
  return amount.isZero() ? '' : amount.toFixed()
}

/** The price of one piece with its properties, as decimal text. */
export function getUnitPrice({ promotion_price, retail_price }: GoodsSpecs, values: PropertyValue[]) {
  const base = toDecimal(firstPrice(promotion_price, retail_price))
  return values.reduce((total, value) => total.plus(surcharge(value)), base).toFixed()
}
