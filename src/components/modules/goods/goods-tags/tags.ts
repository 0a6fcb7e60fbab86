import type { GoodsItem } from '@/api/goods'
import { DeliveryType } from '@/constants/delivery'
import { BusinessType } from '@/constants/goods'
import { toNumber } from '@/utils/numeric'

/** A class of `goods-label`. */
export type TagLook = 'orange' | 'blue' | 'green' | 'red' | 'rose' | 'plain-red' | 'plain-orange'

export interface GoodsTag {
  text: string
  look: TagLook
}

export interface TagContext {
  /** The other way in which the goods can be delivered, empty for none. */
  otherWay: string
  deliveryType: DeliveryType
}

const tag = (look: TagLook, text?: string | null | false): GoodsTag[] => text ? [{ look, text }] : []

/** How much of the flash-sale stock is left, in percent; 0 for none and for ordinary goods. */
export const getFlashStockShare = ({ less_quantity_rate }: GoodsItem) => toNumber(less_quantity_rate)

function getSaleTags(goods: GoodsItem, { otherWay }: TagContext) {
  const refund = toNumber(goods.weight_unit_price)
  return [
    ...tag('orange', otherWay),
    ...tag('blue', goods.business_type === BusinessType.PRE_SALE && goods.book_config?.book_delivery_at_name),
    ...tag('green', refund > 0 && `散称退差价 ¥${refund}/斤`),
    ...tag('blue', goods.goods_batch_end_date),
  ]
}

/** Who collects the order has no limit per order. */
function getOrderLimit({ is_lack, max_buy_number }: GoodsItem, { deliveryType }: TagContext) {
  const limit = toNumber(max_buy_number)
  return limit && !is_lack && deliveryType !== DeliveryType.SELF ? `限购${limit}件` : ''
}

/** Everything there is to say about a goods, for cards with room; a flash sale shows its stock below instead of the offers. */
export function getTags(goods: GoodsItem, context: TagContext): GoodsTag[] {
  const tags = [...getSaleTags(goods, context), ...tag('rose', goods.goods_tag)]
  if (getFlashStockShare(goods))
    return tags

  const { promotion_label, limit_desc, quantity = 0 } = goods
  const promotion = promotion_label?.[0]
  const promotionLimit = promotion?.limit_buy || limit_desc
  return [
    ...tags,
    ...tag('red', promotion?.short_name),
    ...promotionLimit ? tag('plain-red', promotionLimit) : tag('plain-orange', getOrderLimit(goods, context)),
    ...tag('plain-red', quantity >= 1 && quantity <= 3 && `仅剩${quantity}份`),
  ]
}

/** The one thing to say on a small card; `progress` stands for the bar of a flash sale's stock. */
export function getCompactTag(goods: GoodsItem, context: TagContext): GoodsTag | 'progress' | undefined {
  const [saleTag] = getSaleTags(goods, context)
  if (saleTag)
    return saleTag
  if (getFlashStockShare(goods))
    return 'progress'

  const promotion = goods.promotion_label?.[0]
  const [offer] = [
    ...tag('plain-red', goods.limit_desc),
    ...tag('plain-orange', getOrderLimit(goods, context)),
    ...tag('red', goods.discount_desc),
    ...tag('red', promotion?.short_name),
    ...tag('plain-red', promotion?.limit_buy),
    ...tag('rose', goods.goods_tag),
  ]
  return offer
}
