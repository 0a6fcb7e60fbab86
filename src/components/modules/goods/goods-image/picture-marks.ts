import type { GoodsItem } from '@/api/goods'
import { CART_TYPE_COLOR, CART_TYPE_LABEL, CartType, GoodsSourceType, StockStatus } from '@/constants/goods'
import { isFlashSoldOutGoods } from '@/utils/goods'
import { isSet, toNumber } from '@/utils/numeric'

export interface CornerLabel {
  text: string
  /** The name of a gradient in `themeColors.linearGradient`. */
  color: 'red' | 'orange' | 'green'
}

/** Returns the text over the picture of a goods that is sold out, or an empty text for all others. */
export function getMaskText(goods: GoodsItem) {
  if (isFlashSoldOutGoods(goods))
    return '已抢光'
  return goods.is_lack === StockStatus.OUT_OF_STOCK ? '补货中' : ''
}

/** Returns the label that says why a goods is in the cart or an order, if it is no ordinary purchase. */
export function getCornerLabel(goods: Partial<GoodsItem>): CornerLabel | undefined {
  const { source_type, cart_type, bill_id, try_activity_id, expires_promotion_type_title } = goods
  if (toNumber(source_type) === GoodsSourceType.BENEFIT || (cart_type === CartType.NATIONWIDE_DELIVERY && isSet(bill_id)))
    return { text: '晋升礼', color: 'orange' }
  if (try_activity_id)
    return { text: '测评', color: 'green' }
  if (expires_promotion_type_title)
    return { text: expires_promotion_type_title, color: 'red' }
  const color = cart_type && CART_TYPE_COLOR[cart_type]
  return color ? { text: CART_TYPE_LABEL[cart_type], color } : undefined
}
