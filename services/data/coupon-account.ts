import type { Coupon, CouponRow } from './coupons'
import type { Order } from './orders'
import { CouponPackStatus, CouponStatus } from '../../src/constants/coupons'
import { newCoupon } from './coupons'
import { newOrderId, paidTogether } from './orders'

/** A pack of coupons that a member has bought. */
export interface CouponPack {
  id: string
  /** Path of its picture. */
  picture: string
}

/** A coupon with what has become of it. */
export interface HeldCoupon {
  coupon: Coupon
  status: CouponStatus
}

export interface CouponHolder {
  /** What can still be spent, and what has run out. */
  coupons: Coupon[]
  couponPacks: CouponPack[]
  orders: Order[]
}

export const isValid = ({ end_time }: Coupon, now: Date) => end_time * 1000 > now.getTime()

/** Everything that a member ever held: an order that was not cancelled keeps what it took. */
export function couponsOf(member: CouponHolder, now: Date): HeldCoupon[] {
  const spent = member.orders
    .filter(order => paidTogether(member, order).some(({ canceled }) => !canceled))
    .flatMap(({ taken }) => taken.coupons)
  return [
    ...member.coupons.map(coupon => ({ coupon, status: isValid(coupon, now) ? CouponStatus.NORMAL : CouponStatus.INVALID })),
    ...spent.map(coupon => ({ coupon, status: CouponStatus.USED })),
  ]
}

/** A bought pack brings its coupons, which pay orders like all others. */
export function givePack(member: CouponHolder, picture: string, rows: CouponRow[], days = 30) {
  const id = newOrderId()
  member.couponPacks.push({ id, picture })
  member.coupons.push(...rows.map(row => newCoupon(row, days, { packId: id })))
  return id
}

/** A pack is good as long as one of its coupons is. */
export function statusOfPack(member: CouponHolder, { id }: CouponPack, now: Date) {
  const own = couponsOf(member, now).filter(({ coupon }) => coupon.packId === id)
  if (own.some(({ status }) => status === CouponStatus.NORMAL))
    return CouponPackStatus.NORMAL
  return own.some(({ status }) => status === CouponStatus.INVALID) ? CouponPackStatus.INVALID : CouponPackStatus.USED
}
