import type { GoodsDetail } from '@/api/goods-detail'
import { BusinessType } from '@/constants/goods'
import { isSet, numberOr, toNumber } from '@/utils/numeric'

/** Returns a limit, or infinity if there is none: `value` is missing or below `lowest`. */
function limitFrom(lowest: number, value: GoodsDetail['max_buy_number']) {
  const limit = numberOr(Infinity, value)
  return limit < lowest ? Infinity : limit
}

/** Returns how many pieces the stock allows in the cart, including those that are in it already. */
function getStock({ quantity, goods_quantity, cart_num }: GoodsDetail) {
  const stock = Math.min(numberOr(Infinity, quantity), numberOr(Infinity, goods_quantity) + toNumber(cart_num))
  return Number.isFinite(stock) ? stock : 0
}

interface Offer {
  isFlashSale: boolean
  isFlashSoldOut: boolean
  /** The goods is a pre-sale, and there are several times to choose from. */
  canSelectTime: boolean
}

/** How the goods can be bought from its page. */
export function describePurchase(goods: GoodsDetail = { goods_id: '' }, offer: Offer) {
  const { isFlashSale } = offer
  const isTaken = isSet(goods.is_benefit_goods)
  const buttonText = isTaken ? '已领取' : goods.label_tips ?? ''
  return {
    ...offer,
    isFlashSaleStart: isFlashSale && isSet(goods.is_start),
    count: toNumber(goods.cart_num),
    /** The text of a button that replaces the one for adding the goods to the cart; empty if there is none. */
    buttonText,
    isLacking: Boolean(buttonText) || isSet(goods.is_lack),
    hasSpecifications: isSet(goods.spu_id) || Boolean(goods.temporary_goods_id),
    stock: getStock(goods),
    /** How many pieces the customer may buy at most: in one order, and also in the flash sale if there is one. */
    max: Math.min(limitFrom(1, goods.max_buy_number), isFlashSale ? limitFrom(0, goods.user_less_quantity) : Infinity),
    canEditQuantity: !isSet(goods.taste_fresh_price) && !goods.property_list?.length && !goods.property_id_list?.length,
    canCollect: !isTaken && (goods.retail_price === undefined || isSet(goods.retail_price)),
    /** Whether to load the goods again after each change in the cart, because its price or limits may change too. */
    changesWithCart: isFlashSale || goods.business_type === BusinessType.PRE_SALE
      || Boolean(goods.taste_fresh_bill_id) || Boolean(goods.temporary_goods?.length),
  }
}

export type Purchase = ReturnType<typeof describePurchase>
