import type { Goods } from '../data/goods'
import type { Member } from '../data/members'
import type { Promotion } from '../data/promotions'
import type { FlashSale } from '../data/specials'
import type { Viewer } from './viewer'
import { countPieces, linesOf, LineType } from '../data/carts'
import { Activity, PROMOTIONS } from '../data/promotions'

/** The id of the taste-fresh promotion, under which members try goods for less. */
export const TASTE_FRESH_BILL = '6001'

/** The prices of a goods for this viewer, with the offers behind them and their limits. */
export function offerFields(goods: Goods, viewer: Viewer) {
  return {
    retail_price: goods.retail.toFixed(2),
    ...(goods.market && { market_price: goods.market.toFixed(2) }),
    ...(goods.flash ? flashFields(goods, goods.flash) : promotionFields(goods)),
    ...batchFields(goods, viewer),
    ...tasteFreshFields(goods, viewer),
    ...(goods.takesCoupon && couponFields(viewer.member)),
  }
}

function promotionFields({ name, promotion, promotionLabel, maxPerOrder }: Goods) {
  if (promotion === undefined) {
    const joined = PROMOTIONS.find(({ goods }) => goods?.includes(name))
    return joined ? { promotion_label: [joinLabel(joined)] } : {}
  }
  const promotion_price = promotion.toFixed(2)
  const limit_buy = maxPerOrder ? `限购${maxPerOrder}件` : ''
  return {
    promotion_price,
    promotion_label: [{ short_name: promotionLabel, active_desc: '活动期间享优惠价', limit_buy, temp_type: Activity.Offer, limit_amount: 0, promotion_price }],
  }
}

/** A label that leads to the promotion and the goods that take part in it. */
function joinLabel({ id, name, desc, activity }: Promotion) {
  return { short_name: name, label_name: name, active_desc: desc, limit_buy: '', temp_type: activity, item_id: id, bill_id: id }
}

function flashFields({ retail, batch }: Goods, { price, total, left, perCustomer = 0 }: FlashSale) {
  // The flash sale is sold out: the goods has its usual price again, beside a cheaper batch.
  if (!left && batch)
    return { temp_type: Activity.FlashSale, less_quantity_rate: 0 }
  const promotion_price = price.toFixed(2)
  const less_quantity_rate = Math.ceil(left / total * 100)
  const limit = perCustomer ? `每人限购${perCustomer}件` : ''
  return {
    promotion_price,
    temp_type: Activity.FlashSale,
    less_quantity_rate,
    limit_amount: perCustomer,
    user_less_quantity: Math.min(left, perCustomer || left),
    limit_desc: limit,
    discount_desc: `直降${Math.round((retail - price) * 100) / 100}元`,
    promotion_label: [{ short_name: '限时抢', active_desc: '抢完恢复原价', limit_buy: limit, temp_type: Activity.FlashSale, limit_amount: perCustomer, less_quantity_rate, promotion_price }],
  }
}

/** A batch that expires soon has a record of its own. The record of its goods only names its id and price. */
function batchFields(goods: Goods, { chain }: Viewer) {
  if (goods.batchOf) {
    return {
      temporary_goods_id: goods.goods_id,
      expires_promotion_type_id: 1,
      expires_promotion_type_title: '临期特惠',
      expires_promotion_type_tips: '临期商品请尽快食用，售出后非质量问题不退换',
    }
  }
  const [batch] = chain.goods.batchesOf(goods).filter(({ batchOf }) => batchOf)
  return batch && { temporary_goods_id: batch.goods_id, temporary_goods_price: batch.promotion?.toFixed(2) }
}

/** Empty for guests, and for members who can't try the goods any more: they see its usual price. */
function tasteFreshFields(goods: Goods, { member, storeId }: Viewer) {
  const { goods_id, tasteFresh } = goods
  if (!tasteFresh || !member)
    return {}
  const tried = countPieces(linesOf(member.cart, storeId, goods_id).filter(({ type }) => type === LineType.TasteFresh))
  if (!tried && !countTasteFreshLeft(goods, member, storeId))
    return {}
  return {
    taste_fresh_bill_id: TASTE_FRESH_BILL,
    taste_fresh_price: tasteFresh.price.toFixed(2),
    taste_fresh_num: tried,
    limit_stock: tasteFresh.pieces,
  }
}

/** How many pieces the member may still have at the taste-fresh price. */
export function countTasteFreshLeft({ goods_id, tasteFresh }: Goods, { cart, tasteFreshTimes }: Member, storeId: string) {
  if (!tasteFresh)
    return 0
  const tried = cart.filter(({ type }) => type === LineType.TasteFresh)
  const others = new Set(tried.map(line => line.goods_id).filter(id => id !== goods_id))
  return others.size < tasteFreshTimes ? Math.max(tasteFresh.pieces - countPieces(linesOf(tried, storeId, goods_id)), 0) : 0
}

/** A tag with the newcomer's best coupon that is still valid. */
function couponFields(member?: Member) {
  const coupon = member?.coupons
    .filter(({ isForNewcomer, coupon_type, end_time }) => isForNewcomer && coupon_type === 1 && end_time * 1000 > Date.now())
    .sort((one, other) => other.amount - one.amount)[0]
  return coupon && { new_user_coupon_tag: `满${coupon.use_amount}减${coupon.amount}` }
}
