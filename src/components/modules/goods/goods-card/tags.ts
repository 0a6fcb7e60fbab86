import type { GoodsItem } from '@/api/goods'
import { DeliveryType } from '@/constants/delivery'
import { BusinessType } from '@/constants/goods'
import { getLimitText } from '@/utils/goods'
import { toNumber } from '@/utils/numeric'

/** The colours of a tag: a CSS class that is used together with `goods-label`. */
export type TagLook = 'orange' | 'blue' | 'green' | 'red' | 'rose' | 'plain-red' | 'plain-orange'

export interface GoodsTag {
  text: string
  look: TagLook
}

/** The rows of tags under the name of a goods. */
export interface TagRows {
  tags: GoodsTag[]
  /** How much of the flash-sale stock is left, in percent; 0 for none and for ordinary goods. */
  stockShare: number
  /** Tags for the bar that shows `stockShare`: the first is beside the bar, the second below it. */
  stockTags: GoodsTag[]
  hasCoupon: boolean
}

export interface TagContext {
  /** The other way in which the goods can be delivered, empty for none. */
  otherWay: string
  deliveryType: DeliveryType
}

const tag = (look: TagLook, text?: string | null | false): GoodsTag[] => text ? [{ look, text }] : []

const getStockShare = ({ less_quantity_rate }: GoodsItem) => toNumber(less_quantity_rate)

function getSaleTags(goods: GoodsItem, { otherWay }: TagContext) {
  const refund = toNumber(goods.weight_unit_price)
  return [
    ...tag('orange', otherWay),
    ...tag('blue', goods.business_type === BusinessType.PRE_SALE && goods.book_config?.book_delivery_at_name),
    ...tag('green', refund > 0 && `散称退差价 ¥${refund}/斤`),
    ...tag('blue', goods.goods_batch_end_date),
  ]
}

/** Returns the limit per order as text. Sold-out goods show none, and customers who collect their order have none. */
function getOrderLimit({ is_lack, max_buy_number }: GoodsItem, { deliveryType }: TagContext) {
  const limit = toNumber(max_buy_number)
  return limit && !is_lack && deliveryType !== DeliveryType.SELF ? `限购${limit}件` : ''
}

function getOfferTags(goods: GoodsItem, context: TagContext) {
  const { promotion_label, limit_desc, quantity = 0 } = goods
  const promotion = promotion_label?.[0]
  const promotionLimit = getLimitText(promotion) || limit_desc
  return [
    ...tag('red', promotion?.short_name),
    ...promotionLimit ? tag('plain-red', promotionLimit) : tag('plain-orange', getOrderLimit(goods, context)),
    ...tag('plain-red', quantity >= 1 && quantity <= 3 && `仅剩${quantity}份`),
  ]
}

/** Returns all tags of a goods, for cards with enough room. A flash sale shows its stock instead of the offers. */
export function getTags(goods: GoodsItem, context: TagContext): TagRows {
  const { goods_tag, limit_desc, discount_desc, new_user_coupon_tag } = goods
  const stockShare = getStockShare(goods)
  return {
    tags: [...getSaleTags(goods, context), ...tag('rose', goods_tag), ...stockShare ? [] : getOfferTags(goods, context)],
    stockShare,
    stockTags: [...tag('plain-red', limit_desc), ...tag('red', discount_desc)],
    hasCoupon: Boolean(new_user_coupon_tag),
  }
}

/** Returns at most one thing to show on a small card: a tag, the flash-sale stock or the coupon. */
export function getCompactTags(goods: GoodsItem, context: TagContext): TagRows {
  const say = (tags: GoodsTag[], stockShare = 0, hasCoupon = false): TagRows => ({ tags: tags.slice(0, 1), stockShare, stockTags: [], hasCoupon })

  const saleTags = getSaleTags(goods, context)
  const stockShare = getStockShare(goods)
  if (saleTags.length || stockShare)
    return say(saleTags, saleTags.length ? 0 : stockShare)

  const { limit_desc, discount_desc, promotion_label, goods_tag, new_user_coupon_tag } = goods
  const offers = [...tag('plain-red', limit_desc), ...tag('plain-orange', getOrderLimit(goods, context)), ...tag('red', discount_desc)]
  if (offers.length)
    return say(offers)
  // A promotion takes the only place, even if it has no text to show there.
  if (promotion_label?.length)
    return say([...tag('red', promotion_label[0].short_name), ...tag('plain-red', getLimitText(promotion_label[0]))])
  return goods_tag ? say(tag('rose', goods_tag)) : say([], 0, Boolean(new_user_coupon_tag))
}
