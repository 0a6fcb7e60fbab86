import type { GoodsItem, PromotionLabel } from '@/api/goods'
import { CartType, PromotionTempType } from '@/constants/goods'
import { isSet, toNumber } from './numeric'

export function isFlashSaleGoods({ temp_type, rule_position }: GoodsItem) {
  const type = toNumber(temp_type)
  return type === PromotionTempType.FLASH_SALE
    || (type === PromotionTempType.AUTOMATED_EXPOSURE && rule_position === 1)
}

/** Whether nothing is left at the flash price. A goods without a `less_quantity_rate` does not count as sold out. */
export function isFlashStockGone({ less_quantity_rate: rate }: GoodsItem) {
  return rate !== undefined && !isSet(rate)
}

/** Whether a flash-sale goods is sold out. A temporary batch keeps it on sale after its flash stock is gone. */
export function isFlashSoldOutGoods(goods: GoodsItem) {
  return isFlashSaleGoods(goods) && isFlashStockGone(goods) && !goods.temporary_goods_id
}

export const isCartLine = (goods: GoodsItem) => Boolean(goods.cart_id)

/** Whether the customer has to choose one of several specs or batches of the goods. */
export function needsSpecPopup({ cart_type, temporary_goods_id, spu_id }: GoodsItem) {
  return cart_type !== CartType.EXCHANGE && (Boolean(temporary_goods_id) || toNumber(spu_id) > 0)
}

/** Returns how many pieces a promotion lets one buy, in words. Some services send the words, others only the number. */
export function getLimitText(promotion?: PromotionLabel) {
  const limit = promotion?.limit_buy
  if (!isSet(limit))
    return ''
  return Number.isFinite(Number(limit)) ? `限购${limit}件` : String(limit)
}
