import type { BatchAddItem } from '@/api/batch-add'
import type { PromotionLabel } from '@/api/goods'
import type { GoodsDetail } from '@/api/goods-detail'
import type { Numeric } from '@/utils/numeric'
import { CartType, PromotionTempType } from '@/constants/goods'
import { isSameId, isSet, toNumber } from './numeric'

/** One goods that is about to go into the cart with others. */
export interface BatchAddEntry {
  id: string
  h6_uuid?: Numeric
  /** For tracking. */
  key_id?: string
  name?: string
  image?: string
  price: string
  originalPrice?: string
  /** Pieces to add. */
  count: number
  /** The most that `count` may be. */
  canAddQuantity: number
  /** Pieces that are in the cart already. */
  cartNumber: number
  type: CartType
  properties?: ChosenProperty[]
}

export interface ChosenProperty {
  id: number | string
  valueId: number | string
}

/** The fields that are sent to the service, and how many pieces were in the cart before, which is not sent. */
export interface GoodsToAdd extends BatchAddItem {
  cartNumber: number
}

export interface BatchAddGoodsInfo {
  currentPrice: string
  originalPrice?: string
  /** How many more pieces can be added; 0 or less if the cart already has as many as it may have. */
  canAddQuantity: number
  isOutOfStock: boolean
  isOverLimit: boolean
}

interface PromotionUse {
  promotion?: PromotionLabel | null
  cartNumber: number
}

/** The promotions that change the price of a single piece. */
const PRICE_PROMOTIONS: ReadonlySet<number> = new Set([
  PromotionTempType.PRODUCT,
  PromotionTempType.FLASH_SALE,
  PromotionTempType.NEW_USER_GIFT,
  PromotionTempType.AUTOMATED_EXPOSURE,
  PromotionTempType.TASTE_FRESH,
])

const limitOf = (value: Numeric) => toNumber(value) > 0 ? toNumber(value) : Infinity

/** Returns how many pieces there are for the customer, including those already in the cart. */
export function getStock({ goods_quantity, cart_num, quantity }: GoodsDetail) {
  return goods_quantity == null ? toNumber(quantity) : toNumber(goods_quantity) + toNumber(cart_num)
}

/** Whether the record describes a batch at a special price, not the goods itself. */
export const isSpecialBatch = ({ goods_id, temporary_goods_id }: GoodsDetail) => isSameId(temporary_goods_id, goods_id)

export function getHasPromotion({ promotion, cartNumber }: PromotionUse) {
  return PRICE_PROMOTIONS.has(toNumber(promotion?.temp_type)) && limitOf(promotion?.limit_amount) > cartNumber
}

/** What one more piece costs. */
export function getCurrentPrice({ promotion, retailPrice, cartNumber }: PromotionUse & { retailPrice: Numeric }) {
  const price = getHasPromotion({ promotion, cartNumber }) ? promotion?.promotion_price : retailPrice
  return String(price ?? retailPrice ?? '')
}

/** Returns the higher price that is shown for comparison, if there is one. */
export function getOriginalPrice({ hasPromotion, retailPrice, marketPrice }: { hasPromotion: boolean, retailPrice: Numeric, marketPrice?: Numeric }) {
  if (hasPromotion)
    return String(retailPrice ?? '')
  return isSet(marketPrice) && toNumber(marketPrice) > toNumber(retailPrice) ? String(marketPrice) : undefined
}

/** Returns the next piece's price, and how many can be added. A batch at a special price has no limit per order. */
export function getNewGoodsInfo({ goods, isTemporaryGoods = isSpecialBatch(goods) }: { goods: GoodsDetail, isTemporaryGoods?: boolean }): BatchAddGoodsInfo {
  const { promotion_label, retail_price: retailPrice, market_price: marketPrice, max_buy_number } = goods
  const promotion = promotion_label?.[0]
  const cartNumber = toNumber(goods.cart_num)
  const limit = limitOf(max_buy_number)
  const stock = Math.floor(getStock(goods))
  return {
    currentPrice: getCurrentPrice({ promotion, retailPrice, cartNumber }),
    originalPrice: getOriginalPrice({ hasPromotion: getHasPromotion({ promotion, cartNumber }), retailPrice, marketPrice }),
    canAddQuantity: Math.min(isTemporaryGoods ? Infinity : limit, stock) - cartNumber,
    isOutOfStock: stock <= cartNumber,
    isOverLimit: limit <= cartNumber,
  }
}

export function createBatchAddEntry(goods: GoodsDetail, count: number, properties?: ChosenProperty[]): BatchAddEntry {
  const { goods_id, h6_uuid, key_id, name, pic_url, cart_num, promotion_label } = goods
  const { currentPrice, originalPrice, canAddQuantity } = getNewGoodsInfo({ goods })
  const isTasteFresh = toNumber(promotion_label?.[0]?.temp_type) === PromotionTempType.TASTE_FRESH
  return {
    id: goods_id,
    h6_uuid,
    key_id,
    name,
    image: pic_url,
    price: currentPrice,
    originalPrice,
    count,
    canAddQuantity,
    cartNumber: toNumber(cart_num),
    type: isTasteFresh ? CartType.TASTE_FRESH : CartType.REGULAR,
    properties,
  }
}

/** Entries whose goods are in the cart already. */
export const checkCartNumber = (entries: BatchAddEntry[]) => entries.filter(({ cartNumber }) => cartNumber > 0)

/** Applies what the customer has changed after seeing what is already in the cart: new quantities and removed goods. */
export function calculateAddNumber<Entry extends BatchAddEntry>(entries: Entry[], quantities: { id: string, quantity: number }[], removedIds: string[]) {
  const counts = new Map(quantities.map(({ id, quantity }) => [id, quantity]))
  return entries
    .filter(({ id }) => !removedIds.includes(id))
    .map(entry => ({ ...entry, count: counts.get(entry.id) ?? entry.count }))
}

export function toGoodsToAdd({ id, h6_uuid, count, type, properties, cartNumber }: BatchAddEntry): GoodsToAdd {
  return {
    goods_id: id,
    h6_uuid,
    quantity: count,
    ...(properties?.length && { property_value_id_list: properties.map(({ valueId }) => valueId) }),
    type,
    cartNumber,
  }
}
