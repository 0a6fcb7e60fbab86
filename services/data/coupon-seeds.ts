/*
 * Seeds a member with valid, expired and used coupons, both loose and in packs. A used coupon
 * moves from the member's list to the order's `taken.coupons`, so `couponsOf` reports it as used
 * only if `order` is among the member's orders and not cancelled. The order needs at least one
 * line.
 */
import type { CouponHolder } from './coupon-account'
import type { Coupon } from './coupons'
import type { Order } from './orders'
import { givePack } from './coupon-account'
import { newCoupon } from './coupons'
import { toCents } from './money'

const PACK_PICTURE = 'xcx/coupon/packs/weekend.png'
const NOTE = '1. 每单限用一张\n2. 不可兑换现金\n3. 特价商品除外'

/** Gives a member coupons in every state. The used ones were spent on `order`. */
export function giveCouponsOfAllKinds(member: CouponHolder, order: Order) {
  const twins = newCoupon(['满减优惠券', 1, 10, 59], 20, { use_note: NOTE, isTransferable: true })
  member.coupons.push(
    twins,
    { ...twins, coupon_id: `${twins.coupon_id}2` },
    newCoupon(['周年庆无门槛现金券，全场生鲜水果零食饮料都可以使用', 1, 5, 0], 3, { city: '深圳市', app_pathurl: '/pages/cart/index' }),
    newCoupon(['免运费券', 2, 0, 30], 7, { isTransferable: true }),
    newCoupon(['运费立减券', 2, 3, 20], 7, { use_note: NOTE }),
    newCoupon(['预售满减券', 1, 20, 168], 30, { isPreSale: true, use_note: NOTE }),
    newCoupon(['过期满减券', 1, 8, 49], -2),
    newCoupon(['过期预售券', 1, 15, 99], -2, { isPreSale: true }),
  )
  givePack(member, PACK_PICTURE, [['券包生鲜券', 1, 12, 79], ['券包水果券', 1, 6, 39], ['券包免运费券', 2, 0, 0]])
  // Minus five days puts `end_time` in the past, so `statusOfPack` finds only an expired coupon.
  givePack(member, PACK_PICTURE, [['券包零食券', 1, 9, 59]], -5)
  const used = givePack(member, PACK_PICTURE, [['券包早餐券', 1, 3, 19]])
  // `filter` builds a new array, so `spend` can replace `member.coupons` during the loop.
  member.coupons.filter(({ packId }) => packId === used).forEach(coupon => spend(member, coupon, order))
}

function spend(member: CouponHolder, coupon: Coupon, order: Order) {
  member.coupons = member.coupons.filter(one => one !== coupon)
  order.taken.coupons.push(coupon)
  // 3 yuan off adds 300 cents here and lowers the order's amount equally.
  order.lines[0].couponOff += toCents(coupon.amount)
  order.amount -= toCents(coupon.amount)
}
