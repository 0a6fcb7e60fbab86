import type { GoodsDetail } from '@/api/goods-detail'
import { BusinessType } from '@/constants/goods'
import { isSet, numberOr, toNumber } from '@/utils/numeric'

/** Without a number, or with one that says "none", there is no limit. */
function limitFrom(lowest: number, value: GoodsDetail['max_buy_number']) {
  const limit = numberOr(Infinity, value)
  return limit < lowest ? Infinity : limit
}

/** The most pieces that the cart may hold: what is in stock, of which some may lie there already. */
function getStock({ quantity, goods_quantity, cart_num }: GoodsDetail) {
  const stock = Math.min(numberOr(Infinity, quantity), numberOr(Infinity, goods_quantity) + toNumber(cart_num))
  return Number.isFinite(stock) ? stock : 0
}

interface Offer {
  isFlashSale: boolean
  isFlashSoldOut: boolean
  /** It is booked, and there are several times to choose from. */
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
    /** Takes the place of what would put the goods into the cart. */
    buttonText,
    isLacking: Boolean(buttonText) || isSet(goods.is_lack),
    hasSpecifications: isSet(goods.spu_id) || Boolean(goods.temporary_goods_id),
    stock: getStock(goods),
    /** Of one order, or of the flash sale for this customer. */
    max: Math.min(limitFrom(1, goods.max_buy_number), isFlashSale ? limitFrom(0, goods.user_less_quantity) : Infinity),
    canEditQuantity: !isSet(goods.taste_fresh_price) && !goods.property_list?.length && !goods.property_id_list?.length,
    canCollect: !isTaken && (goods.retail_price === undefined || isSet(goods.retail_price)),
    /** How many more there may be, or at what price, only the service knows after each piece. */
    changesWithCart: isFlashSale || goods.business_type === BusinessType.PRE_SALE
      || Boolean(goods.taste_fresh_bill_id) || Boolean(goods.temporary_goods?.length),
  }
}

export type Purchase = ReturnType<typeof describePurchase>
